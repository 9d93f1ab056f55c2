#include "engine/host/FramePace.h"

#include <utility>

FramePace::Frame FramePace::Next(double passed) {
    // Seconds. A longer gap isn't caught up with, for the player would be driven on blindly: it becomes one frame.
    constexpr double mostMadeUp = 0.5;
    constexpr double patience = 0.1;  // seconds after which there is a picture, even if playing the frames takes longer than they last
    due += passed;
    spent = catchesUp ? spent + passed : 0;

    catchesUp = due > usual * 1.5 && due <= mostMadeUp && spent < patience;
    if (!catchesUp) return {std::exchange(due, 0), true};
    due -= usual;
    return {usual, false};
}
