#include "engine/base/MainThread.h"

#include <thread>

static std::thread::id MainThread() {
    static const std::thread::id first = std::this_thread::get_id();
    return first;
}
[[maybe_unused]] static const std::thread::id askedBeforeMain = MainThread();

bool IsMainThread() {
    return std::this_thread::get_id() == MainThread();
}
