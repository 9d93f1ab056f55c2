#pragma once

#include <chrono>
#include <thread>

#include "engine/objects/Frame.h"

// Steps frames until the condition holds. Gives up after a minute, which is ample even on a busy machine, and returns false.
template <class Condition>
bool Await(const Condition& isSo) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!isSo()) {
        if (std::chrono::steady_clock::now() > end) return false;
        StepFrame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
