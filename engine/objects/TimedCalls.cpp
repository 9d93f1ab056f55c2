#include "engine/objects/TimedCalls.h"

#include <algorithm>
#include <cassert>
#include <vector>

#include "engine/base/MainThread.h"
#include "engine/objects/Component.h"
#include "engine/objects/Now.h"

namespace {
struct TimedCall {
    Handler<> handler;  // does nothing once its component is gone
    const Component* owner;
    double due, every;
};

std::vector<TimedCall>& Calls() {
    static std::vector<TimedCall> calls;
    return calls;
}
}

void Component::Schedule(Handler<> handler, double after, double every) {
    assert(IsMainThread());
    Calls().push_back({std::move(handler), this, Now::time + std::max(after, 0.0), every});
}

bool Component::IsScheduled(const Handler<>& handler) const {
    return std::ranges::any_of(Calls(), [&](auto& call) { return call.handler == handler; });
}

void Component::Cancel(const Handler<>* handler) {
    // Clears them instead of erasing them, because one of the calls in RunDue may have led here.
    for (auto& call : Calls())
        if (call.owner == this && (!handler || call.handler == *handler)) call.handler = nullptr;
}

void TimedCalls::RunDue() {
    std::vector<std::pair<double, size_t>> due;
    for (size_t i = 0; i < Calls().size(); ++i)
        if (Calls()[i].due <= Now::time) due.emplace_back(Calls()[i].due, i);
    std::ranges::sort(due);  // by time, then in the order in which they were requested

    for (const auto& [time, i] : due) {
        const Handler<> handler = Calls()[i].handler;  // a copy: the list may grow
        if (!handler) continue;
        if (Calls()[i].every > 0)
            Calls()[i].due += Calls()[i].every;
        else
            Calls()[i].handler = nullptr;
        try {
            handler();
        } catch (...) {
            LogHandlerFailure(handler.OwnerLife());
        }
    }
    std::erase_if(Calls(), [](auto& call) { return !call.handler; });
}
