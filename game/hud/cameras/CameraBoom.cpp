#include "game/hud/cameras/CameraBoom.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/base/VehicleController.h"

Pose CameraBoom::Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint) {
    // Uphill it leans back with the gun, so that the sight stays below the clock at the top of the screen.
    constexpr float highestSight = 22;                // degrees above the picture's middle
    constexpr float mostLean = 35, fastestLean = 60;  // degrees; degrees a second
    constexpr float leanTime = 0.08f;                 // seconds
    const Pose gun = vehicle.ShotPoint()->World();
    const Vec3 look = lookPoint - place;
    // Degrees: the gun points so far above the horizon, and the camera looks so far below it.
    const float up = 90 - Angle(gun.rotation.Forward(), Vec3::Up), down = Angle(look, Vec3::Up) - 90;
    const float wantedLean = Clamp(up + down - highestSight, 0, mostLean);
    lean = isNew ? wantedLean : SmoothDamp(lean, wantedLean, leanSpeed, leanTime, Now::frameTime, fastestLean);
    const Quat leaning = Quat::AngleAxis(-lean, Cross(Vec3::Up, look).Normalised());

    // At the gun's height, but over the hull's middle: round a gun at its bow the hull would swing near and far.
    const Box& hull = vehicle.BodyMeshBounds;
    Vec3 from = hull.Empty() ? gun.position : vehicle.Body()->World().Point(hull.Centre());
    from.y = gun.position.y;
    return {End(vehicle, from, gun.position + leaning * (place - gun.position)), Quat::Look(leaning * look)};
}

// From nearer than this, in metres, the vehicle would cover more than a fifth of a picture in 4:3. How much it covers goes by its hull's
// surface, whatever the shape.
static float Nearest(const VehicleController& vehicle) {
    constexpr float sides = 1.05f;  // the distance, in sides of a square with the hull's surface
    const Vec3 size = vehicle.BodyMeshBounds.Size();
    return vehicle.BodyMeshBounds.Empty() ? 0 : sides * std::sqrt(2 * (size.x * size.y + size.y * size.z + size.z * size.x));
}

Vec3 CameraBoom::End(const VehicleController& vehicle, Vec3 from, Vec3 place) {
    constexpr float radius = 0.3f, gap = 1;  // metres: of the line of sight, and from the camera to a cliff
    constexpr float leastShare = 0.75f;      // share of its whole length: from nearer, the screen's armour bar would cover the tracks
    static const uint32_t ground = Layers::Mask({"Terrain"});
    const Vec3 way = place - from;
    const float whole = way.Length();
    const auto hit = Physics::SphereSweep(from, radius, way, whole, ground, Physics::Triggers::Ignored);
    const float wanted = hit ? std::min(std::max({hit.distance - gap, whole * leastShare, Nearest(vehicle)}), whole) : whole;

    // So slowly that the vehicle seems to keep its size.
    constexpr float nearing = 0.15f, leaving = 0.1f, glideTime = 0.3f;  // shares of its length a second; seconds
    const float fastest = length * (wanted < length ? nearing : leaving);
    length = isNew ? wanted : SmoothDamp(length, wanted, lengthSpeed, glideTime, Now::frameTime, fastest);
    isNew = false;
    return from + way.Normalised() * length;
}
