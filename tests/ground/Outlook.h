#pragma once

#include <algorithm>
#include <vector>

#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/base/VehicleController.h"

// What a vehicle has in front of it when it appears somewhere on a map.
class Outlook {
public:
    static constexpr float enough = 40;  // metres: nobody needs a longer course

    explicit Outlook(VehicleController& vehicle)
        : gun(vehicle.object.World().PointInside(vehicle.ShotPoint()->Position())),
          camera(vehicle.object.World().PointInside(vehicle.ForCam()->Position())) {
        // Trees count, because their crowns hide as much as a house, although they stop nobody.
        constexpr float tall = 3, wide = 12;  // metres: neither a bush nor a house
        for (const auto& renderer : Scenes::Find("Level")->GetBelow<MeshRenderer>()) {
            const Box bounds = renderer->Bounds();
            const Vec3 size = bounds.Size();
            if (size.y > tall && std::max(size.x, size.z) < wide) trees.push_back(bounds);
        }
    }

    // Returns how many metres the vehicle can drive straight on, or 0 if something hides it or what its gun points at.
    float Course(Vec3 ground, float yaw) const {
        const Pose vehicle{ground, Quat::Euler(0, yaw, 0)};
        return SeesVehicle(vehicle) && SeesAhead(vehicle) ? FreeWay(vehicle) : 0;
    }

private:
    static Physics::Hit Sweep(Vec3 from, float radius, Vec3 way) {
        return Physics::SphereSweep(from, radius, way, way.Length(), Solid(), Physics::Triggers::Ignored);
    }
    static uint32_t Solid() { return Layers::Mask({"Default", "Terrain", "OutOfMap"}); }

    // A cliff between gun and camera, or a little beside that line, would bring the camera nearer.
    bool SeesVehicle(const Pose& vehicle) const {
        const Vec3 from = vehicle.Point(gun), way = vehicle.Point(camera) - from;
        const auto isFree = [&](float degreesAside) {
            return !Physics::SphereSweep(from, 0.3f, Quat::AngleAxis(degreesAside, Vec3::Up) * way, way.Length(), Layers::Mask({"Terrain"}),
                                         Physics::Triggers::Ignored);
        };
        return isFree(0) && isFree(-14) && isFree(14);
    }

    // No tree nearby may hide what the player aims at, here 60 m ahead, and nothing may stand within 20 m in front of the gun.
    bool SeesAhead(const Pose& vehicle) const {
        constexpr float clear = 30;  // metres from the camera; trees farther away may stand in the line
        const Vec3 eye = vehicle.Point(camera), sight = (vehicle.Point({0, 2, 60}) - eye).Normalised() * clear;
        const auto isHidden = [&](const Box& tree) {
            float distance = 0;
            return tree.Ray(eye, sight, &distance) && distance < 1;  // in lengths of `sight`
        };
        return !Sweep(vehicle.Point({0, 2.2f, 0}), 1, vehicle.rotation.Forward() * 20) && std::ranges::none_of(trees, isHidden);
    }

    // The way ends where the ground is too steep, or something higher than 0.5 m stands on it.
    static float FreeWay(const Pose& vehicle) {
        constexpr float step = 2, steepest = 1.5f, halfWidth = 1.5f;  // metres; `steepest`: up or down in one step
        Vec3 at = vehicle.position;
        for (float way = 0; way < enough; way += step) {
            const Vec3 ahead = at + vehicle.rotation.Forward() * step;
            const auto ground = Physics::Ray(ahead + Vec3::Up * steepest, -Vec3::Up, 2 * steepest, Layers::Mask({"Terrain"}));
            if (!ground) return way;
            if (const auto met = Sweep(at + Vec3::Up * (0.5f + halfWidth), halfWidth, ground.point - at)) return way + met.distance;
            at = ground.point;
        }
        return enough;
    }

    Vec3 gun, camera;  // in the vehicle's own frame
    std::vector<Box> trees;
};
