#include "engine/rooms/ShownDelay.h"

#include <algorithm>

#include "engine/objects/Now.h"
#include "engine/rooms/Rooms.h"

void ShownDelay::Heard(double sentAt) {
    constexpr double weight = 0.1;  // of each state
    lag += weight * (std::clamp(Rooms::FrameClock() - sentAt, 0.0, Realtime().LongestStateWay()) - lag);
}

// The delay grows or shrinks by letting the object move a little slower or faster, so it never jumps.
double ShownDelay::Moment(double least) {
    constexpr double margin = 0.2;                // seconds beyond the average lag
    constexpr double slower = 0.5, faster = 0.1;  // fractions of its speed
    const double passed = Now::realFrameTime;
    delay = std::max(least, std::clamp(lag + margin, delay - faster * passed, delay + slower * passed));
    return Rooms::FrameClock() - delay;
}
