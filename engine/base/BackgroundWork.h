#pragma once

#include <atomic>
#include <chrono>
#include <future>
#include <memory>

#include "engine/base/OutsideWork.h"

// Runs work on a thread of its own. The main thread polls it once a frame and never waits for it:
//     BackgroundWork<std::string> text([=](auto& progress) { return bundle->Read(asset); });
template <class T>
class BackgroundWork {
public:
    BackgroundWork() = default;

    template <class Work>
    explicit BackgroundWork(Work work) : progress(std::make_shared<std::atomic<float>>(0.f)) {
        std::packaged_task<T()> task([work = std::move(work), progress = progress]() mutable { return work(*progress); });
        result = task.get_future();
        thread = std::async(std::launch::async, [task = std::move(task), outsideWork = std::make_unique<OutsideWork>()]() mutable {
            task();
            outsideWork.reset();  // last, because a --fast game goes on now and must find the result
        });
    }

    bool Started() const { return progress != nullptr; }
    bool Done() const { return result.valid() && result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    float Progress() const { return !Started() ? 0 : Done() ? 1 : progress->load(); }  // 0..1
    T Take() { return result.get(); }                                                  // call it once; rethrows what the work threw

private:
    std::shared_ptr<std::atomic<float>> progress;
    std::future<T> result;
    std::future<void> thread;  // its destructor waits for the thread, which only matters if unfinished work is dropped
};
