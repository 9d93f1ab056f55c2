#pragma once

#include <atomic>

// Counts what goes on beside the main thread and takes real time: background work and web requests. A program that runs
// faster than real time waits for it, so that no answer comes late by its own clocks.
class OutsideWork {
public:
    OutsideWork() { ++underway; }
    ~OutsideWork() { --underway; }
    OutsideWork(const OutsideWork&) = delete;

    static bool Any() { return underway > 0; }

private:
    static inline std::atomic<int> underway = 0;
};
