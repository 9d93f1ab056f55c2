#include "engine/host/FramePace.h"

#include <utility>

FramePace::Frame FramePace::Next(double passed) {
    constexpr double mostMadeUp = 0.5;  // seconds; a longer gap becomes one frame, so that the player doesn't drive blindly for that long
    constexpr double patience = 0.1;    // seconds; if catching up takes longer, a picture is shown before it is done
    due += passed;
    spent = catchesUp ? spent + passed : 0;

    catchesUp = due > usual * 1.5 && due <= mostMadeUp && spent < patience;
    if (!catchesUp) return {std::exchange(due, 0), true};
    due -= usual;
    return {usual, false};
}
