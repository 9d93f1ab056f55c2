#include <gtest/gtest.h>

#include <deque>
#include <optional>

#include "engine/drawing/scene/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "harness/Driver.h"

namespace {
struct Sight : testing::TestWithParam<int> {};
}
INSTANTIATE_TEST_SUITE_P(Vehicles, Sight, testing::ValuesIn(Vehicles()), testing::PrintToStringParamName());

// Returns the share of a picture in 4:3, the narrowest one, that the vehicle covers.
static float ShareOfPicture(View view, VehicleController& vehicle) {
    constexpr int columns = 32, rows = 24;
    view.aspect = 4 / 3.f;
    const Pose body = vehicle.Body()->World();
    const Vec3 eye = body.PointInside(view.camera.position);
    int met = 0;
    for (int i = 0; i < columns * rows; i++) {
        const Vec3 way = view.FromViewport({(i % columns + 0.5f) / columns, (i / columns + 0.5f) / rows, 1});
        met += vehicle.BodyMeshBounds.Ray(eye, body.PointInside(way) - eye);
    }
    return float(met) / (columns * rows);
}

// The vehicle drives against whatever stands there, backs, turns its turret meanwhile, and at last stands with its back to a long wall. It
// must never leave the picture, or leap in it. Nor may the camera rush at it, however smoothly: it would grow too quickly.
TEST_P(Sight, AVehicleStaysInThePictureAndDoesNotLunge) {
    const auto maps = Maps();
    const Driver driver(maps[size_t(GetParam()) % maps.size()], GetParam());
    const Box hull = driver.vehicle->BodyMeshBounds;
    std::optional<Vec3> last;
    std::deque<std::pair<double, float>> sizes;             // of the last second, and when
    float greatestJump = 0, lowest = 1, farthestAside = 0;  // in heights of the picture
    float quickest = 1, greatest = 1;                       // change of its size in 0.3 seconds and in one
    const auto look = [&] {
        const View view = Camera::Main()->View();
        const Vec3 seen = view.ToViewport(driver.vehicle->Body()->World().Point(hull.Centre()));
        const Vec3 now{(seen.x - 0.5f) * view.aspect, seen.y, hull.Size().x / 2 / view.HalfHeightAt(seen.z)};
        greatestJump = std::max(greatestJump, Distance(now, last.value_or(now)));
        lowest = std::min(lowest, seen.y);
        farthestAside = std::max(farthestAside, std::abs(now.x));
        last = now;
        sizes.emplace_back(Now::time, now.z);
        while (sizes.front().first < Now::time - 1) sizes.pop_front();
        for (const auto& [time, size] : sizes) {
            const float change = std::max(size / now.z, now.z / size);
            greatest = std::max(greatest, change);
            if (time > Now::time - 0.3) quickest = std::max(quickest, change);
        }
    };
    driver.Hold({}, 1);
    for (Key turn : {Key::Q, Key::E}) {
        driver.Hold({Key::W, turn}, 6, look);
        driver.Hold({Key::S, Key::D, turn}, 2, look);
    }

    constexpr Vec3 plain{0, 500, 0};  // far above the map, so only what is built here stands there
    const auto box = [&](Vec3 at, Vec3 size) {
        const auto made = SceneObject::Create("Box");
        made->layer = Layers::Named("Terrain");
        made->pose.position = plain + at;
        made->Add<BoxCollider>()->size = size;
    };
    box({0, -1, 0}, {200, 2, 200});
    box({0, 10, -20}, {60, 20, 20});
    driver.vehicle->MakeRespawn(plain + Vec3{0, 0.3f, -4}, /*rotation=*/{}, /*restoreLife=*/true);
    driver.Hold({}, 0.1);
    last.reset();
    sizes.clear();
    driver.Hold({Key::S}, 3, look);
    float largest = 0;
    driver.Hold({Key::E}, 5, [&] {
        look();
        largest = std::max(largest, ShareOfPicture(Camera::Main()->View(), *driver.vehicle));
    });

    EXPECT_LT(greatestJump, 0.03f);
    EXPECT_LT(quickest, 1.15f);
    EXPECT_LT(greatest, 1.3f);
    EXPECT_GT(lowest, 0.06f) << "behind the bar of its armour";
    EXPECT_LT(farthestAside, 0.4f);
    EXPECT_LE(largest, 0.2f);
}
