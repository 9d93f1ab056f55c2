#pragma once

#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Tracked.h"
#include "engine/physics/Physics.h"

class VehicleController;

// A height in the box around a vehicle.
enum class BoundsVertZone { None, Bottom, Center, Top };

// A point on a vehicle that the gun could hit.
struct AimPointInfo {
    AimPointInfo() = default;
    AimPointInfo(Vec3 point, Ref<VehicleController> target) : point(point), target(target) {}
    AimPointInfo(Vec3 point, const Physics::Hit& hit);
    bool IsEmpty() const { return !target; }  // spare: nothing calls it

    Vec3 point;
    Physics::Hit hit;  // the ray that found the point
    Ref<VehicleController> target;
    bool critZone = false;  // a weak spot
};

// Finds the enemy that the gun can hit without turning sideways. The gun's height adjusts by itself.
class AimingController : public Tracked {
public:
    // `sideReach` is how many metres to the side a shot may be bent to hit a target. A turret can be aimed exactly, but a whole spaceship
    // can't be steered so finely, nor can the gun of a car in a chase.
    explicit AimingController(Ref<VehicleController> owner, float sideReach = 0) : owner(owner), sideReach(sideReach) {}

    Ref<VehicleController> Target() const { return target; }
    Vec3 TargetPosition;
    float TargetDistance = 0;  // metres
    bool CritZoneAimed = false;
    float turretRotationAutoaim = 0;  // degrees that a locked target wants the turret to turn in this frame; only Nortage locks

    virtual void Subscribe() {}                         // only called for the player's own vehicle
    virtual void Aiming();                              // each frame
    void Aim(const Ref<VehicleController>& vehicle);    // the only way to change the target: marks and announces it; null for none
    virtual bool IsAutoAimOn() const { return false; }  // the turret follows a locked target
    virtual void ResetAutoaim() {}                      // releases the locked target

protected:
    // A vehicle in the plane in which the gun moves up and down.
    struct CheckedVehicle {
        Ref<VehicleController> vehicle;
        Box bounds;
        float sqrDistance = 0;
        Vec3 centerWorldPos;  // in that plane
    };

    virtual void CollectAimedVehicles();
    virtual void AddCandidates(const Ref<VehicleController>& enemy);  // the enemy is alive and in front of the turret
    bool BoundsInSightYZ(const Box& bounds, Vec3& centerWorldPos) const;
    Pose TurretPose() const;

    const Ref<VehicleController> owner;
    std::vector<CheckedVehicle> checkedVehicles;  // nearest first

private:
    bool CheckBodyHit(const CheckedVehicle& checked, Physics::Hit& hit) const;
    bool CheckVehZoneHit(const CheckedVehicle& checked, Physics::Hit& hit, bool weCheckCrit, BoundsVertZone zone) const;
    bool CheckHeightHit(const CheckedVehicle& checked, float height, Physics::Hit& hit) const;

    const float sideReach;
    Ref<VehicleController> target;
};
