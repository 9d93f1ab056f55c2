#include "engine/host/FramePace.h"

#include <utility>

FramePace::Frame FramePace::Next(double passed) {
    constexpr double mostMadeUp = 0.5;  // nobody wants to be driven on blindly for longer
    constexpr double patience = 0.1;    // where playing itself takes so long, the player still sees something
    due += passed;
    spent = catchesUp ? spent + passed : 0;

    catchesUp = due > usual * 1.5 && due <= mostMadeUp && spent < patience;
    if (!catchesUp) return {std::exchange(due, 0), true};
    due -= usual;
    return {usual, false};
}
