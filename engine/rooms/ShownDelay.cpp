#include "engine/rooms/ShownDelay.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/objects/Now.h"
#include "engine/rooms/Rooms.h"

void ShownDelay::Heard(double sentAt) {
    constexpr double weight = 0.1;  // of each state
    const double before = newest == 0 ? sentAt : newest;
    const double age = std::clamp(Rooms::FrameClock() - before, 0.0, Realtime().LongestStateWay());
    if (std::exchange(newest, sentAt) == 0) needed = age;  // nothing is known of its jitter yet
    jitter += weight * (std::abs(age - needed) - jitter);
    needed += weight * (age - needed);
}

// The delay grows or shrinks by letting the object move a little slower or faster, so it never jumps.
double ShownDelay::Moment(double least) {
    constexpr double margin = 0.1;                // seconds beyond the average
    constexpr double latest = 3;                  // times the jitter: hardly any state is later
    constexpr double slower = 0.5, faster = 0.1;  // fractions of its speed
    const double passed = Now::realFrameTime;
    delay = std::max(least, std::clamp(needed + margin + latest * jitter, delay - faster * passed, delay + slower * passed));
    return Rooms::FrameClock() - delay;
}
