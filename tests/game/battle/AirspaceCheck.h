#pragma once

#include <gtest/gtest.h>

#include <array>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/objects/Frame.h"
#include "engine/physics/Physics.h"
#include "game/world/map/Map.h"

// Players who appear in this place must be inside its bounds and have time to take the controls. No bonus may touch anything solid.
inline void CheckAirspace(const std::string& name) {
    Resources::Open(PACKED_CONTENT "/resources");
    const auto scene = SceneObject::Create("Scene");
    Templates::Build("place", "Place : " + name, scene);
    StepFrame();

    constexpr float halfSpan = 12;  // metres, like the distances that must be free ahead of each point
    const uint32_t solid = Layers::Mask({"Default", "Terrain"});
    const std::pair<const char*, float> freeAhead[] = {
        {"SpawnPoints_T/0", 400}, {"SpawnPoints_T/1", 400}, {"SpawnPoints_D/0", 400}, {"SpawnPoints_Tutorial", 1000}, {"BonusPoints", 1}};
    for (const auto& [group, way] : freeAhead) {
        const auto all = scene->Child("Place")->Child(group);
        if (!all && group == std::string("SpawnPoints_Tutorial")) continue;  // this place has no lessons
        const auto points = all->Children();
        EXPECT_FALSE(points.empty()) << group;
        for (const auto& point : points) {
            const Pose at = point->World();
            EXPECT_TRUE(Map::OutOfMapWarningCol()->Bounds().Contains(at.position)) << point->Path();
            EXPECT_TRUE(Physics::InSphere(at.position, halfSpan, solid, Physics::Triggers::Ignored).empty()) << point->Path();
            const auto hit = Physics::SphereSweep(at.position, halfSpan, at.rotation.Forward(), way, solid, Physics::Triggers::Ignored);
            EXPECT_FALSE(hit) << hit.collider->object.Path() << " lies ahead of " << point->Path();
        }
    }

    // On average, the bonuses are equally far from both teams.
    std::array<float, 2> ways{};
    for (const int team : {0, 1})
        for (const auto& start : scene->Child("Place/SpawnPoints_T/" + std::to_string(team))->Children())
            for (const auto& bonus : scene->Child("Place/BonusPoints")->Children())
                ways[team] += Distance(start->Position(), bonus->Position());
    EXPECT_NEAR(ways[0] / ways[1], 1, 0.03f);
    Frame::DestroyEverything();
}
