#pragma once

#include <chrono>

// Seconds on a clock that only rises.
inline double SteadySeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
