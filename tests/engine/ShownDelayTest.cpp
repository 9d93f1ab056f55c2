#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"
#include "engine/rooms/Rooms.h"
#include "engine/rooms/ShownDelay.h"

#include <gtest/gtest.h>

#include <algorithm>

// A state comes every six frames. When the latency changes, the picture adapts by playing slower or faster for a while.
TEST(ShownDelay, ThereIsANewerStateOnAnyLineAndNothingLeaps) {
    constexpr double least = 0.6, margin = 0.2;  // seconds; half of the margin is the time until the next state
    Rooms::Start();
    Realtime().OfflineMode(true);  // so that its clock runs without a server
    ShownDelay shown;
    double last = 0, newest = 0;
    for (const auto& [late, uneven] : {std::pair{0.1, 0.0}, {1.5, 0.0}, {0.5, 0.4}, {0.1, 0.0}}) {
        constexpr int frames = 1800, settled = 1200;
        for (int frame = 0; frame < frames; ++frame) {
            StepFrame();
            if (frame % 6 == 0) shown.Heard(newest = Realtime().Time() - late - uneven * (frame / 6 % 5) / 4);
            const double moment = shown.Moment(least), passed = moment - std::exchange(last, moment);
            if (frame > 0) EXPECT_NEAR(passed, Now::realFrameTime, 0.51 * Now::realFrameTime) << "half as fast at the slowest";
            if (frame > settled) EXPECT_LT(moment, newest) << late;
        }
        if (uneven == 0) EXPECT_NEAR(Realtime().Time() - last, std::max(least, late + margin), 0.05) << late;
    }
    Realtime().OfflineMode(false);
}
