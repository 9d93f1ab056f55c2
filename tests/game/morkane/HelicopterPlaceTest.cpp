#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"

struct HelicopterPlace : testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Morkane, HelicopterPlace, testing::Values("CanyonSky", "Observatory", "Skyline", "Docks"),
                         [](const auto& place) { return std::string(place.param); });

// A helicopter must appear in free air and face an open space. From there, bots must find a way to all other points and to each bonus. They
// keep their height, so all points must be about equally high.
TEST_P(HelicopterPlace, PointsAreFreeAndJoined) {
    constexpr float rotor = 6, lowest = 28, highest = 37;  // metres; a bonus can be taken from up to 9 m away
    Resources::Open(PACKED_CONTENT "/resources");
    Templates::Build("place", std::string("Level : ") + GetParam());
    StepFrame();
    const auto place = Scenes::Find("Level");
    const uint32_t solid = Layers::Mask({"Default", "Terrain", "OutOfMap"});

    Vec3 first;
    int count = 0;
    for (const char* group : {"SpawnPoints_D/0", "BonusPoints"}) {
        const bool isBonus = std::string_view(group) == "BonusPoints";
        for (const auto& point : place->Child(group)->Children()) {
            const Pose at = point->World();
            for (const auto& near : Physics::InSphere(at.position, isBonus ? 1.5f : rotor, solid, Physics::Triggers::Ignored))
                ADD_FAILURE() << near->object.Path() << " is at " << point->Path();

            Vec3 nearest;  // the nearest place from which bots find a way, at most 70 m off
            ASSERT_TRUE(Navigation::Nearest(at.position, nearest, 70)) << point->Path();
            if (!count++) first = nearest;
            NavigationPath way;
            EXPECT_TRUE(Navigation::FindPath(first, nearest, Navigation::AllAreas, way)) << point->Path();
            EXPECT_EQ(way.status, NavigationPath::Status::Complete) << point->Path();
            EXPECT_GE(at.position.y, lowest) << point->Path();
            EXPECT_LE(at.position.y, highest) << point->Path();
            if (isBonus) continue;

            // For 30 m ahead, half of that room is enough.
            const auto ahead = Physics::SphereSweep(at.position, rotor / 2, at.rotation.Forward(), 30, solid, Physics::Triggers::Ignored);
            EXPECT_FALSE(ahead) << ahead.collider->object.Path() << " lies ahead of " << point->Path();
        }
    }
    EXPECT_GE(count, 15 + 16) << "bonuses and places to appear, on the smallest of these maps";
    Frame::DestroyEverything();
}
