#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "tests/ground/Ground.h"
#include "tests/ground/TrapSearch.h"

namespace {
struct Place : testing::TestWithParam<std::string> {};
}
INSTANTIATE_TEST_SUITE_P(Maps, Place, testing::ValuesIn(Maps()), [](const auto& info) { return info.param; });

// Each vehicle finds ground and room where it appears, and a way to all others and to each bonus.
TEST_P(Place, SpawnPointsAreFreeAndJoined) {
    const Driver driver(GetParam(), Vehicles().front());
    driver.vehicle->object.Position({0, 500, 0});  // out of the way
    const auto place = Scenes::Find("Level");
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

            // Who appears looks into the open, not at a wall.
            const auto freeToward = [&](float yaw) {
                const auto ahead = Physics::SphereSweep(ground.point + Vec3::Up * 2.2f, 1, Quat::Euler(0, yaw, 0).Forward(), 60, solid,
                                                        Physics::Triggers::Ignored);
                return ahead ? ahead.distance : 60;
            };
            const float yaw = point->Rotation().EulerAngles().y;
            float best = yaw;
            for (float other = 0; other < 360; other += 15)
                if (freeToward(other) > freeToward(best)) best = other;
            EXPECT_GT(freeToward(yaw), 20) << point->Path() << " should look to " << best;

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
