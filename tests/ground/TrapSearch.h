#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <sstream>

#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "harness/Driver.h"

// Drives the player's vehicle over a place from a grid of starts, and names the spots that trap or overturn it. GRID in the environment
// makes the grid finer.
struct TrapSearch {
    const Driver& driver;

    // Finds open ground that vehicles can reach, on every level at this point of the map.
    static std::vector<Vec3> StartsAt(Vec2 point, Vec3 reachable) {
        const uint32_t terrain = Layers::Mask({"Terrain"}), obstacles = Layers::Mask({"Default", "OutOfMap"});
        std::vector<Vec3> starts;
        for (Vec3 from{point.x, 60, point.y}; const auto ground = Physics::Ray(from, -Vec3::Up, 100, terrain);) {
            from = ground.point - Vec3::Up * 3;  // on to the next level below
            NavigationPath way;
            // The sphere is room for the longest hull, whichever way it points.
            if (Physics::InSphere(ground.point + Vec3::Up * 1.5f, 3.6f, obstacles, Physics::Triggers::Ignored).empty() &&
                Navigation::FindPath(reachable, ground.point, Navigation::AllAreas, way) && way.status == NavigationPath::Status::Complete)
                starts.push_back(ground.point);
        }
        return starts;
    }

    std::string Where(Vec3 start, float course) const {
        const Vec3 at = driver.vehicle->object.Position();
        std::ostringstream text;
        text << "at " << at.x << ", " << at.y << ", " << at.z << ", coming from " << start.x << ", " << start.z << " on course " << course;
        for (const auto& near : Physics::InSphere(at, 4, Layers::Mask({"Default"}), Physics::Triggers::Ignored))
            text << ", near " << near->object.Path();
        return text.str();
    }

    void Search(const Ref<SceneObject>& place) {
        const Vec3 spawnPoint = place->Child("SpawnPoints_D/0")->Children().at(0)->Position();
        const Vec3 reachable = Physics::Ray(spawnPoint + Vec3::Up, -Vec3::Up, 100, Layers::Mask({"Terrain"})).point;
        const Vec3 corner = place->Child("MapCornerBL")->Position(), farCorner = place->Child("MapCornerBL/MapCornerTR")->Position();
        const float coarse = farCorner.x - corner.x < 200 ? 22 : 55;  // metres; on small maps things stand closer together
        const float grid = std::getenv("GRID") ? std::stof(std::getenv("GRID")) : coarse;

        int drives = 0;
        float driven = 0;
        for (float z = corner.z + grid / 2; z < farCorner.z; z += grid)
            for (float x = corner.x + grid / 2; x < farCorner.x; x += grid)
                for (const Vec3 start : StartsAt({x, z}, reachable)) {
                    // The vehicle drives straight into whatever comes, then grinds along it. With the golden angle, no two neighbours go
                    // the same way.
                    const float course = Repeat(137.5f * float(drives++), 360);
                    driver.vehicle->MakeRespawn(start + Vec3::Up * 0.5f, Quat::Euler(0, course, 0), /*restoreLife=*/true);
                    driven += driver.Drive({Key::W}, /*seconds=*/4);
                    driver.Drive({Key::W, drives % 2 ? Key::A : Key::D}, 1.5);

                    const bool cameFree = driver.ComesFree();
                    if (driver.vehicle->object.Rotation().Up().y < 0.5f)
                        ADD_FAILURE() << "overturned " << Where(start, course);
                    else if (!cameFree)
                        ADD_FAILURE() << "trapped " << Where(start, course);
                }
        EXPECT_GT(drives, 10);
        EXPECT_GT(driven, 12.f * float(drives)) << "it hardly drove";
    }
};
