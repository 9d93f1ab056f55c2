#pragma once

#include <atomic>

// Exists while something runs outside the main thread: background work or a web request. A program that runs faster than real time (--fast)
// waits while there is any; otherwise answers would come late by its own clocks.
class OutsideWork {
public:
    OutsideWork() { ++underway; }
    ~OutsideWork() { --underway; }
    OutsideWork(const OutsideWork&) = delete;

    static bool Any() { return underway > 0; }

private:
    static inline std::atomic<int> underway = 0;
};
