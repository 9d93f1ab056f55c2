#include "engine/drawing/MeshRenderer.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "tests/ground/Ground.h"
#include "tests/ground/TrapSearch.h"

namespace {
struct Place : testing::TestWithParam<std::string> {};

// Their crowns stop nobody, and hide as much as a house.
std::vector<Box> Trees(const Ref<SceneObject>& place) {
    constexpr float tall = 3, wide = 12;  // metres: neither a bush nor a house
    std::vector<Box> trees;
    for (const auto& renderer : place->GetBelow<MeshRenderer>()) {
        const Box bounds = renderer->Bounds();
        const Vec3 size = bounds.Size();
        if (size.y > tall && std::max(size.x, size.z) < wide) trees.push_back(bounds);
    }
    return trees;
}

// From the camera behind the vehicle to whatever its gun points at.
bool HidesSight(const std::vector<Box>& trees, const Pose& vehicle, Vec3 cameraPlace) {
    constexpr float clear = 30;  // metres from the camera
    const Vec3 eye = vehicle.Point(cameraPlace), sight = (vehicle.Point({0, 2, 60}) - eye).Normalised() * clear;
    return std::ranges::any_of(trees, [&](const Box& tree) {
        float distance = 0;
        return tree.Ray(eye, sight, &distance) && distance < 1;
    });
}
}
INSTANTIATE_TEST_SUITE_P(Maps, Place, testing::ValuesIn(Maps()), [](const auto& info) { return info.param; });

// Each vehicle finds ground and room where it appears, and a way to all others and to each bonus.
TEST_P(Place, SpawnPointsAreFreeAndJoined) {
    const Driver driver(GetParam(), Vehicles().front());
    const Vec3 cameraPlace = driver.vehicle->object.World().PointInside(driver.vehicle->ForCam()->Position());
    driver.vehicle->object.Position({0, 500, 0});  // out of the way
    const auto place = Scenes::Find("Level");
    const std::vector<Box> trees = Trees(place);
    const uint32_t solid = Layers::Mask({"Default", "Terrain", "OutOfMap"});
    Vec3 first;
    int count = 0;
    for (const char* group : {"SpawnPoints_T/0", "SpawnPoints_T/1", "SpawnPoints_D/0"}) {
        for (const auto& point : place->Child(group)->Children()) {
            const auto ground = Physics::Ray(point->Position(), -Vec3::Up, 100, solid, Physics::Triggers::Ignored);
            ASSERT_TRUE(ground) << point->Path();
            EXPECT_EQ(ground.collider->object.layer, Layers::Named("Terrain")) << point->Path();
            EXPECT_GT(ground.normal.y, 0.94f) << point->Path() << " is steep";
            for (const auto& near : Physics::InSphere(ground.point + Vec3::Up * 2, 4.5f, solid, Physics::Triggers::Ignored))
                EXPECT_EQ(near->object.layer, Layers::Named("Terrain")) << near->object.Path() << " stands at " << point->Path();

            // Who appears looks into the open, not at a wall or into a tree.
            const auto isOpen = [&](float yaw) {
                const Pose vehicle{ground.point, Quat::Euler(0, yaw, 0)};
                return !Physics::SphereSweep(ground.point + Vec3::Up * 2.2f, 1, vehicle.rotation.Forward(), 20, solid,
                                             Physics::Triggers::Ignored) &&
                       !HidesSight(trees, vehicle, cameraPlace);
            };
            const float yaw = point->Rotation().EulerAngles().y;
            float open = yaw;
            for (int turn = 1; turn < 72 && !isOpen(open); ++turn)
                open = yaw + 5.f * static_cast<float>(turn % 2 ? turn / 2 + 1 : -turn / 2);
            EXPECT_EQ(yaw, open) << point->Path() << " looks into something; the second course is open";

            if (!count++) first = ground.point;
            NavigationPath way;
            EXPECT_TRUE(Navigation::FindPath(first, ground.point, Navigation::AllAreas, way)) << point->Path();
            EXPECT_EQ(way.status, NavigationPath::Status::Complete) << point->Path();
        }
    }
    EXPECT_GE(count, 24);

    for (const auto& point : place->Child("BonusPoints")->Children()) {
        const auto ground = Physics::Ray(point->Position() + Vec3::Up, -Vec3::Up, 4, solid, Physics::Triggers::Ignored);
        ASSERT_TRUE(ground) << point->Path() << " has no ground below " << point->Position().y;
        NavigationPath way;
        ASSERT_TRUE(Navigation::FindPath(first, ground.point, Navigation::AllAreas, way)) << point->Path();
        EXPECT_LT(Distance(way.corners.back(), ground.point), 1) << point->Path() << " at height " << ground.point.y;
    }
}

// Whoever changes a map runs a finer grid by hand:
//     GRID=8 build/bin/ground_nortage_tests --gtest_filter='*NoSpot*'
TEST_P(Place, NoSpotHoldsOrOverturnsAVehicle) {
    const Driver driver(GetParam(), Vehicles().front());
    TrapSearch{driver.vehicle}.Search(Scenes::Find("Level"));
}
