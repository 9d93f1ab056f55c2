#include "engine/drawing/BlindSpots.h"

#include <gtest/gtest.h>

#include "engine/drawing/View.h"
#include "engine/models/Mesh.h"
#include "engine/models/ModelText.h"

TEST(BlindSpots, HoldWhatIsWhollyBehindOneBody) {
    const auto wall = ModelText::Read("wall", "box size 10 10 1", "")[0].mesh;
    BlindSpots blind(View{.camera = {{100, 0, 0}}});
    blind.AddBehind(*wall, {{100, 0, 20}});
    blind.AddBehind(*wall, {{90, 0, 40}, Quat::Euler(0, 30, 0), {1, 1, 2}});
    blind.AddBehind(*wall, {{100, 0, 0}, {}, {1, 1, 50}});  // the camera is inside it

    const struct {
        const char* what;
        Vec3 at, size;
        bool hidden;
    } things[] = {
        {"behind it", {100, 0, 30}, {4, 4, 4}, true},
        {"further away it hides more", {100, 0, 80}, {34, 34, 4}, true},
        {"peeps out above", {100, 6, 30}, {4, 4, 4}, false},
        {"before it", {100, 0, 10}, {1, 1, 1}, false},
        {"reaches through it", {100, 0, 21}, {4, 4, 4}, false},
        {"beside it", {115, 0, 30}, {4, 4, 4}, false},
        {"behind the camera", {100, 0, -30}, {1, 1, 1}, false},
        {"behind the turned one", {80, 0, 80}, {3, 3, 3}, true},
        {"behind both, hidden by neither", {87, 0, 60}, {14, 3, 3}, false},
    };
    for (const auto& [what, at, size, hidden] : things) EXPECT_EQ(blind.Hide(Box::Around(at, size)), hidden) << what;
}
