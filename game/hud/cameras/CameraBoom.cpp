#include "game/hud/cameras/CameraBoom.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/View.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/base/VehicleController.h"

// The camera turns to glass what hides the vehicle, so only what is large brings it nearer.
static bool IsInTheWay(const Collider& thing) {
    static const View::Clearing small{INFINITY, Layers::Mask({"Default"}), CameraBoom::LargestGlass};
    if (thing.object.tag == "IgnoreCameraCollision") return false;
    const auto looks = thing.object.GetAbove<MeshRenderer>();
    return !looks || !looks->mesh || !small.Holds(looks->Bounds(), thing.object.layer, {});
}

// From nearer, the vehicle would cover a fifth of a picture in 4:3, whatever its hull's shape: what counts is how much surface it has.
static float Nearest(const VehicleController& vehicle) {
    constexpr float sides = 1.05f;  // of a square with that surface
    const Vec3 size = vehicle.BodyMeshBounds.Size();
    return vehicle.BodyMeshBounds.Empty() ? 0 : sides * std::sqrt(2 * (size.x * size.y + size.y * size.z + size.z * size.x));
}

Pose CameraBoom::Hold(VehicleController& vehicle, Vec3 place, Vec3 lookPoint, uint32_t obstacles) {
    const Pose gun = vehicle.ShotPoint()->World();
    const Vec3 look = lookPoint - place;

    // 1. Uphill it leans back with the gun, so that the sight stays below the clock.
    constexpr float highest = 22, most = 35, fastest = 60;  // degrees: of the sight above the picture's middle; of the lean; a second
    constexpr float leanTime = 0.08f;                       // seconds
    const float up = 90 - Angle(gun.rotation.Forward(), Vec3::Up), down = Angle(look, Vec3::Up) - 90;
    const float wantedLean = Clamp(up + down - highest, 0, most);
    lean = isNew ? wantedLean : SmoothDamp(lean, wantedLean, leanSpeed, leanTime, Now::frameTime, fastest);
    const Quat leaning = Quat::AngleAxis(-lean, Cross(Vec3::Up, look).Normalised());

    // 2. It ends before what stands between.
    return {gun.position + Shorten(vehicle, gun.position, leaning * (place - gun.position), obstacles), Quat::Look(leaning * look)};
}

// What is thin doesn't count, but a wall behind it does.
Vec3 CameraBoom::Shorten(const VehicleController& vehicle, Vec3 from, Vec3 way, uint32_t obstacles) {
    constexpr float radius = 0.3f, gap = 1;         // metres: of the line of sight, and from the camera to a wall
    constexpr float glideTime = 0.06f, speed = 18;  // seconds; metres a second
    const float whole = way.Length();
    float free = whole;
    for (const auto& hit : Physics::CapsuleSweep(from, from, radius, way, whole, obstacles, Physics::Triggers::Ignored))
        if (IsInTheWay(*hit.collider)) free = std::min(free, hit.distance - gap);
    const float wantedShare = std::max(free, std::min(Nearest(vehicle), whole)) / whole;
    share = isNew ? wantedShare : SmoothDamp(share, wantedShare, shareSpeed, glideTime, Now::frameTime, speed / whole);
    isNew = false;
    return way * share;
}
