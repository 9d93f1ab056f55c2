#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"

class SceneObject;
class VehicleController;

// Steers a missile to a point on a vehicle. The nearer it comes, the faster it flies and the harder it turns.
class MissileGuidance {
public:
    static constexpr float MIN_DISTANCE_TO_TARGET = 30;  // metres; launched nearer, it has no room for a curve and faces its target at once

    // ---- What the missile's template sets. The lower values apply at the launch, the higher ones from halfway on
    float minSpeed = 20, maxSpeed = 50;                  // metres a second
    float rotationMinSpeed = 0, rotationMaxSpeed = 200;  // degrees a second
    float accelerationDistance = 2.5f;                   // metres that it flies straight out of the launcher

    // What differs between the kinds of missile.
    struct Flight {
        unsigned hitMask = 0;
        float reach = 0;               // metres at which its fuse detects an obstacle; the missile stops closer to it than that
        float addedSpeed = 0;          // of the vehicle that fired it
        bool steers = true;            // otherwise it flies straight on
        bool guardsOvershoot = false;  // never flies past its target
    };

    bool SetTargetPosition(Vec3 from, const Ref<VehicleController>& target, Vec3 aimPointLocalToTarget);  // false if there is no target
    Vec3 TargetPosition();  // the last known one, once the target is gone
    bool TargetIsAvailable() const;

    // ---- For other players' missiles. They are launched later here, and from farther behind, because others' vehicles are shown late.
    bool HasReachedTarget(Vec3 missile);  // their owner and their target may share a layer here, which a missile flies through
    void HurryToTarget();                 // once the hit is confirmed: it arrives in a moment, even if its target is destroyed by now

    void Move(SceneObject& missile, const Flight& flight);  // for one frame

private:
    Ref<VehicleController> target;
    Vec3 aimPointLocalToTarget, lastTargetPosition;
    float launchDistance = 0, flightDistance = 0;
    double arrival = INFINITY;  // in game time; only known once it hurries
};
