#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/world/map/Map.h"
#include "game/world/map/MapParticles.h"
#include "harness/Driver.h"
#include "tests/ground/Outlook.h"
#include "tests/ground/TrapSearch.h"

namespace {
struct Place : testing::TestWithParam<std::string> {};
}
INSTANTIATE_TEST_SUITE_P(Maps, Place, testing::ValuesIn(Maps()), [](const auto& info) { return info.param; });

// Each vehicle finds ground and room where it appears, and a way to all others and to each bonus.
TEST_P(Place, SpawnPointsAreFreeAndJoined) {
    const Driver driver(GetParam(), Vehicles().front());
    const Outlook outlook(*driver.vehicle);
    driver.vehicle->object.Position({0, 500, 0});  // out of the way
    const auto place = Scenes::Find("Level");
    const uint32_t solid = Layers::Mask({"Default", "Terrain", "OutOfMap"});
    Vec3 first;
    int count = 0;
    for (const char* group : {"SpawnPoints_T/0", "SpawnPoints_T/1", "SpawnPoints_D/0"}) {
        std::vector<Vec3> taken;
        const auto points = place->Child(group);
        if (!points) continue;  // the teams share those of the deathmatch
        for (const auto& point : points->Children()) {
            const auto ground = Physics::Ray(point->Position(), -Vec3::Up, 100, solid, Physics::Triggers::Ignored);
            ASSERT_TRUE(ground) << point->Path();
            EXPECT_EQ(ground.collider->object.layer, Layers::Named("Terrain")) << point->Path();
            EXPECT_GT(ground.normal.y, 0.94f) << point->Path() << " is steep";
            for (const auto& near : Physics::InSphere(ground.point + Vec3::Up * 2, 4.5f, solid, Physics::Triggers::Ignored))
                EXPECT_EQ(near->object.layer, Layers::Named("Terrain")) << near->object.Path() << " stands at " << point->Path();

            // Nobody appears beside another vehicle. If one point were within another's radius, a vehicle would block both, and a full
            // team would have too few.
            for (const Vec3 other : taken)
                EXPECT_GT(ProjectOnPlane(other - ground.point, Vec3::Up).Length(), SpawnPoints::CHECK_RADIUS + 0.5f)
                    << point->Path() << " lies beside " << other.x << ", " << other.z;
            taken.push_back(ground.point);

            // Players must appear with a view into the open, and be able to hold the throttle for a while. In a street, the longest
            // course will do.
            constexpr float tolerance = 4;  // metres
            const float yaw = point->Rotation().EulerAngles().y, course = outlook.Course(ground.point, yaw);
            float best = yaw, longest = course;
            for (int turn = 1; turn < 72 && longest < Outlook::enough; ++turn) {
                const float other = yaw + 5.f * float(turn % 2 ? turn / 2 + 1 : -turn / 2);  // 5, -5, 10, -10, ... degrees
                if (const float there = outlook.Course(ground.point, other); there > longest) {
                    best = other;
                    longest = there;
                }
            }
            EXPECT_GE(course, longest - tolerance) << point->Path() << " looks into something; course " << best << " is open";

            if (!count++) first = ground.point;
            NavigationPath way;
            EXPECT_TRUE(Navigation::FindPath(first, ground.point, Navigation::AllAreas, way)) << point->Path();
            EXPECT_EQ(way.status, NavigationPath::Status::Complete) << point->Path();
        }
    }
    EXPECT_GE(count, 16);  // more than the ten players of a full battle need

    for (const auto& point : place->Child("BonusPoints")->Children()) {
        const auto ground = Physics::Ray(point->Position() + Vec3::Up, -Vec3::Up, 4, solid, Physics::Triggers::Ignored);
        ASSERT_TRUE(ground) << point->Path() << " has no ground below " << point->Position().y;
        NavigationPath way;
        ASSERT_TRUE(Navigation::FindPath(first, ground.point, Navigation::AllAreas, way)) << point->Path();
        EXPECT_LT(Distance(way.corners.back(), ground.point), 1) << point->Path() << " at height " << ground.point.y;
    }
}

// This holds on average, and for the nearest bonus.
TEST_P(Place, BothTeamsHaveAsFarToTheBonuses) {
    const Driver driver(GetParam(), Vehicles().front());
    const auto place = Scenes::Find("Level");
    if (!place->Child("SpawnPoints_T")) return;  // the teams share their spawn points
    const auto bonuses = place->Child("BonusPoints")->Children();
    std::array<float, 2> mean{}, nearest{INFINITY, INFINITY};
    for (const int team : {0, 1}) {
        const auto starts = place->Child("SpawnPoints_T/" + std::to_string(team))->Children();
        for (const auto& bonus : bonuses) {
            float length = 0;
            for (const auto& start : starts) {
                const Vec3 from = Physics::Ray(start->Position(), -Vec3::Up, 100, Layers::Mask({"Terrain"})).point;
                NavigationPath way;
                ASSERT_TRUE(Navigation::FindPath(from, bonus->Position(), Navigation::AllAreas, way)) << bonus->Path();
                for (size_t i = 1; i < way.corners.size(); ++i)
                    length += Distance(way.corners[i - 1], way.corners[i]) / float(starts.size());
            }
            mean[team] += length / float(bonuses.size());
            nearest[team] = std::min(nearest[team], length);
        }
    }
    EXPECT_NEAR(mean[0], mean[1], 10);  // metres
    EXPECT_NEAR(nearest[0], nearest[1], 10);
}

// Players who are stopped there must see what stops them.
TEST_P(Place, NetHangsWhereTheMapEnds) {
    const Driver driver(GetParam(), Vehicles().front());
    const auto edge = Scenes::Find("Level")->Child("Edge");
    const Box net = Map::Instance->outlineGrid->Bounds();
    EXPECT_NEAR(net.min.x, edge->Child("West")->Get<Collider>()->Bounds().max.x, 0.3f);
    EXPECT_NEAR(net.max.x, edge->Child("East")->Get<Collider>()->Bounds().min.x, 0.3f);
    EXPECT_NEAR(net.min.z, edge->Child("South")->Get<Collider>()->Bounds().max.z, 0.3f);
    EXPECT_NEAR(net.max.z, edge->Child("North")->Get<Collider>()->Bounds().min.z, 0.3f);
}

// Water on any other layer hides the lower half of the player's vehicle.
TEST_P(Place, PlayersSeeTheirVehicleThroughWater) {
    const Driver driver(GetParam(), Vehicles().front());
    const auto& water = MapParticles::Instance->water;
    if (!water || water->ground) return;  // flooded fields are only painted on the ground
    for (const auto& thing : Scenes::FindAll<MeshRenderer>())
        if (thing->mesh == water) EXPECT_EQ(thing->object.layer, Layers::Named("Water")) << thing->object.Path();
}

// If you change a map, run a finer grid by hand:
//     GRID=8 build/bin/ground_nortage_tests --gtest_filter='*NoSpot*'
TEST_P(Place, NoSpotHoldsOrOverturnsAVehicle) {
    const Driver driver(GetParam(), Vehicles().front());
    TrapSearch{driver}.Search(Scenes::Find("Level"));
}
