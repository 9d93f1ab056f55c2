#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Tracked.h"

class SceneObject;
class VehicleController;
namespace Physics {
struct Hit;
}

// Finds the enemy that the gun can hit without being turned aside: it chooses the height by itself.
class AimingController {
public:
    explicit AimingController(Ref<VehicleController> owner);
    virtual ~AimingController() = default;

    Ref<VehicleController> Target;
    Vec3 TargetPosition;
    bool CritZoneAimed = false;

    virtual void Aiming();                            // each frame
    void Aim(const Ref<VehicleController>& vehicle);  // tells and marks a change; none: nothing is aimed at
    virtual void ResetAutoaim() {}

protected:
    // A vehicle in the plane in which the gun moves up and down.
    struct CheckedVehicle {
        Ref<VehicleController> vehicle;
        Box bounds;
        float sqrDistance = 0;
        Vec3 centerWorldPos;  // in that plane
    };

    virtual void CollectAimedVehicles();
    bool BoundsInSightYZ(const Box& bounds, Vec3& centerWorldPos) const;
    bool CheckCritZoneHit(const CheckedVehicle& checked, Physics::Hit& hit) const;
    bool CheckBodyHit(const CheckedVehicle& checked, Physics::Hit& hit) const;
    bool CheckHeightHit(const CheckedVehicle& checked, float height, Physics::Hit& hit) const;

    Ref<VehicleController> owner;
    std::vector<CheckedVehicle> checkedVehicles;  // nearest first
};
