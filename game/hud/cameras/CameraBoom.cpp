#include "game/hud/cameras/CameraBoom.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/base/VehicleController.h"

Pose CameraBoom::Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint) {
    // Uphill the boom leans back with the gun, so that the sight stays below the clock at the top of the screen.
    constexpr float highestSight = 22;                // degrees above the picture's middle
    constexpr float mostLean = 35, fastestLean = 60;  // degrees; degrees a second
    constexpr float leanTime = 0.08f;                 // seconds
    const Pose gun = vehicle.ShotPoint()->World();
    const Vec3 look = lookPoint - place;
    // Degrees that the gun points above the horizon, and that the camera looks below it.
    const float up = 90 - Angle(gun.rotation.Forward(), Vec3::Up), down = Angle(look, Vec3::Up) - 90;
    const float wantedLean = Clamp(up + down - highestSight, 0, mostLean);
    lean = isNew ? wantedLean : SmoothDamp(lean, wantedLean, leanSpeed, leanTime, Now::frameTime, fastestLean);
    const Quat leaning = Quat::AngleAxis(-lean, Cross(Vec3::Up, look).Normalised());

    // The boom starts at the gun's height, but above the middle of the hull. If it started at a gun on the bow, the hull would swing
    // towards the camera and away from it as the turret turns.
    const Box& hull = vehicle.BodyMeshBounds;
    Vec3 from = hull.Empty() ? gun.position : vehicle.Body()->World().Point(hull.Centre());
    from.y = gun.position.y;
    return {End(vehicle, from, gun.position + leaning * (place - gun.position)), Quat::Look(leaning * look)};
}

// The distance, in metres, at which the vehicle covers a fifth of a 4:3 picture; the camera mustn't come nearer. How much it covers depends
// on the surface area of its hull, whatever the shape.
static float Nearest(const VehicleController& vehicle) {
    constexpr float sides = 1.05f;  // the distance, as a multiple of the side of a square with the hull's surface area
    const Vec3 size = vehicle.BodyMeshBounds.Size();
    return vehicle.BodyMeshBounds.Empty() ? 0 : sides * std::sqrt(2 * (size.x * size.y + size.y * size.z + size.z * size.x));
}

Vec3 CameraBoom::End(const VehicleController& vehicle, Vec3 from, Vec3 place) {
    constexpr float radius = 0.3f, gap = 1;  // metres: of the line of sight, and between the camera and a cliff
    constexpr float leastShare = 0.75f;      // fraction of the full length; on a shorter boom the armour bar would cover the tracks
    static const uint32_t ground = Layers::Mask({"Terrain"});
    const Vec3 way = place - from;
    const float whole = way.Length();
    const auto hit = Physics::SphereSweep(from, radius, way, whole, ground, Physics::Triggers::Ignored);
    const float wanted = hit ? std::min(std::max({hit.distance - gap, whole * leastShare, Nearest(vehicle)}), whole) : whole;

    // Slowly enough that the vehicle seems to keep its size.
    constexpr float nearing = 0.15f, leaving = 0.1f, glideTime = 0.3f;  // fractions of its length a second; seconds
    const float fastest = length * (wanted < length ? nearing : leaving);
    length = isNew ? wanted : SmoothDamp(length, wanted, lengthSpeed, glideTime, Now::frameTime, fastest);
    isNew = false;
    return from + way.Normalised() * length;
}
