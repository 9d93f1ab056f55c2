#include "engine/navigation/NavigationMesh.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {
using Status = NavigationPath::Status;

std::vector<Vec3> Corners(Vec3 centre, Vec3 size, float turn = 0) {
    std::vector<Vec3> corners;
    for (int i = 0; i < 8; ++i)
        corners.push_back(centre +
                          Quat::Euler(0, turn, 0) * (Vec3{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f} * size));
    return corners;
}

float Height(float x, float z) {
    return 2 * std::sin(x * 0.1f) * std::cos(z * 0.08f);
}

// A 100 m square of hills around the origin.
NavigationSource Hills() {
    NavigationSource source;
    for (int z = 0; z <= 50; ++z)
        for (int x = 0; x <= 50; ++x) {
            source.points.push_back({x * 2 - 50.f, Height(x * 2 - 50.f, z * 2 - 50.f), z * 2 - 50.f});
            const int corner = z * 51 + x;
            if (x < 50 && z < 50)
                source.triangles.insert(source.triangles.end(), {corner, corner + 51, corner + 1, corner + 1, corner + 51, corner + 52});
        }
    return source;
}

float Length(const NavigationPath& path) {
    float length = 0;
    for (size_t i = 1; i < path.corners.size(); ++i) length += Distance(path.corners[i - 1], path.corners[i]);
    return length;
}
}

TEST(NavigationMesh, AFreeWayIsAStraightLineOnTheGround) {
    const NavigationMesh mesh(Hills());
    NavigationPath path;
    mesh.FindPath({-40, 0, -40}, {40, 0, 38}, path);
    ASSERT_EQ(path.status, Status::Complete);
    ASSERT_EQ(path.corners.size(), 2u);
    EXPECT_NEAR(path.corners[0].x, -40, 0.1f);
    EXPECT_NEAR(path.corners[1].z, 38, 0.1f);
    for (Vec3 corner : path.corners) EXPECT_NEAR(corner.y, Height(corner.x, corner.z), 0.4f);

    mesh.FindPath({-40, 0, -40}, {500, 0, 0}, path);  // beyond the map
    EXPECT_EQ(path.status, Status::Invalid);
    EXPECT_TRUE(path.corners.empty());
}

TEST(NavigationMesh, PathsLeadRoundWhatStandsInTheWay) {
    NavigationSource source = Hills();
    source.solids.push_back(Corners({0, 0, 0}, {60, 10, 0.2f}, 20));            // thinner than a cell of the grid
    source.solids.push_back(Corners({0, Height(0, -20), -20}, {90, 0.6f, 1}));  // a curb
    source.solids.push_back(Corners({0, 8, -30}, {90, 2, 4}));                  // a bridge overhead
    const NavigationMesh mesh(source);
    NavigationPath path;
    mesh.FindPath({0, 0, -40}, {0, 0, 40}, path);
    ASSERT_EQ(path.status, Status::Complete);
    ASSERT_GE(path.corners.size(), 3u);
    EXPECT_GT(Length(path), 95);  // 80 m as the crow flies, 99 m round either end of the wall

    Vec3 nearest;
    ASSERT_TRUE(mesh.Nearest({0, 0, 0}, 60, nearest));
    constexpr float halfWall = 0.1f;
    EXPECT_NEAR(Distance(nearest, {0, nearest.y, 0}), halfWall + source.vehicle.radius, 0.5f);
    EXPECT_FALSE(mesh.Nearest({0, 0, 0}, 1, nearest));
    EXPECT_FALSE(mesh.Nearest({0, 80, 0}, 60, nearest));  // the height counts, too
}

TEST(NavigationMesh, APathToAWalledPlaceEndsBeforeIt) {
    NavigationSource source = Hills();
    for (int side = 0; side < 4; ++side) {
        const Quat turn = Quat::Euler(0, side * 90, 0);
        source.solids.push_back(Corners(turn * Vec3{0, 0, 12}, {26, 12, 1}, side * 90));
    }
    const NavigationMesh mesh(source);
    NavigationPath path;
    mesh.FindPath({-40, 0, 0}, {0, 0, 0}, path);
    ASSERT_EQ(path.status, Status::Partial);
    // The wall's outer side is 12.5 m from the middle, and the vehicle's middle stays 1.8 m away from it. That makes 14.3 m, give or take
    // the grid's 0.5 m.
    EXPECT_NEAR(Distance(path.corners.back(), {0, path.corners.back().y, 0}), 14.3f, 0.5f);
}

TEST(NavigationMesh, AMovingObstacleBlocksTheGroundUnderIt) {
    NavigationSource source = Hills();  // with a wall that has one gate, 12 m wide
    source.solids.push_back(Corners({-30, 0, 0}, {48, 12, 1}));
    source.solids.push_back(Corners({30, 0, 0}, {48, 12, 1}));
    NavigationMesh mesh(source);
    NavigationPath path;
    const auto status = [&](Vec3 from) {
        mesh.FindPath(from, {0, 0, 30}, path);
        return path.status;
    };
    EXPECT_EQ(status({0, 0, -30}), Status::Complete);

    // A tank of 6 m that stands across the gate blocks it for everybody but itself.
    const Box tank = Box::Around({0, 1, 0}, {3, 2, 6});
    const int id = mesh.AddObstacle(tank, {{0, 0, 0}, Quat::Euler(0, 90, 0)});
    mesh.Update();
    EXPECT_EQ(status({0, 0, -30}), Status::Partial);
    EXPECT_LT(path.corners.back().z, -2);
    EXPECT_EQ(status({0, 0, 0}), Status::Complete);
    EXPECT_NEAR(path.corners.front().z, 0, 0.1f);

    // The tank drives away while the mesh has to take in nine others.
    for (int i = 0; i < 9; ++i) mesh.AddObstacle(tank, {{-40.f + i * 3, 0, 20}});
    for (int frame = 0; frame < 60; ++frame) {
        mesh.MoveObstacle(id, {{0, 0, frame * 0.2f}});
        mesh.Update();
    }
    EXPECT_EQ(status({0, 0, -30}), Status::Complete);

    mesh.MoveObstacle(id, {{0, 0, 0}, Quat::Euler(0, 90, 0)});
    mesh.Update();
    EXPECT_EQ(status({0, 0, -30}), Status::Partial);
    mesh.RemoveObstacle(id);
    mesh.Update();
    EXPECT_EQ(status({0, 0, -30}), Status::Complete);

    // A vehicle may leave the obstacle in which it stands, but it never gets through another one, however often that one comes back.
    mesh.AddObstacle(tank, {{0, 0, -30}});
    for (int life = 0; life < 15; ++life) {  // as many as the mesh has marks to tell obstacles apart
        const int other = mesh.AddObstacle(tank, {{0, 0, 0}, Quat::Euler(0, 90, 0)});
        mesh.Update();
        EXPECT_EQ(status({0, 0, -30}), Status::Partial) << life;
        mesh.RemoveObstacle(other);
    }
}
