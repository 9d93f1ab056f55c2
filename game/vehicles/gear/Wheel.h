#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/gear/ISkidmarksHittable.h"

class VehicleController;

// A visible wheel. It finds the ground with a ray, follows it along with its track joint, and steers. It doesn't move the vehicle.
class Wheel : public Component, public ISkidmarksHittable {
public:
    // Flags. `Driving`: the engine turns it. `Driven`: it only rolls along, so it stands still in the air. `Turning`: it steers.
    INNER_ENUM(Mode, Undefined = 0, Driven = 1, Driving = 2, Turning = 4)
    // How much this device does for the wheel in each frame.
    enum class SuspensionPerfomanceType { None, RaycastOnly, RaycastAndAnimation };

    Mode mode = Mode::Driven;
    bool raycastEnabled = true;      // false: it only looks for the ground if its suspension is animated
    float raycastLength = 0.8f;      // beyond wheel and track
    float suspensionLength = 0.15f;  // how far it drops in the air
    float trackThickness = 0.065f;
    float dampSmoothing = 15;     // the higher, the faster it follows the ground
    bool useMyTransform = false;  // for sprockets and idlers: they measure along their own axes, and stay where they are

    void WhenWoken() override;
    void EachFrame() override;

    bool CheckMode(Mode flag) const { return bool(mode & flag); }
    void Turn(float value);  // -1 to 1

    // ---- The ground
    SuspensionPerfomanceType SuspensionPerfomance() const;
    void UpdateHit();
    void UpdateDamping();
    bool IsHitGround() const override { return isHitGround; }       // its ray hits terrain
    bool IsTouchedSomething() const { return isTouchedSomething; }  // something is within its suspension's reach
    bool CheckHitBetweenOtherWheel(Wheel& other);                   // terrain rises between the two
    bool TryGetGroundTouchHit(Vec3& point, Vec3& normal) override;
    bool HasSkidmarksPoint() const override { return hasSkidmarksPoint; }
    void HasSkidmarksPoint(bool value) override { hasSkidmarksPoint = value; }
    Vec3 InitialCenter() const;  // its resting place, in world space
    Vec3 WheelEndPoint() const;  // the lowest point of the wheel there
    float Radius() const { return radius; }
    virtual float CalulateRayCastLenght();

private:
    float CalcRadius();
    void CreateJointWrapper(const Ref<SceneObject>& joint);  // `joint` may be null
    void CreateSteeringWrapper();
    static bool CheckJoint(const SceneObject& part);
    Ref<SceneObject> FindClosestJoint();
    Ref<SceneObject> Wrap(SceneObject& part, const char* prefix);

    Ref<VehicleController> vehicle;
    Ref<SceneObject> rootTransform;  // it measures in this object's space
    Ref<SceneObject> caterpillarJointWrapper, steeringWrapper;
    Vec3 initialCenterLocalToParent, targetPosition;
    float radius = 0;
    float currentTurnValue = 0;
    Physics::Hit hit;
    bool isHitGround = false, isTouchedSomething = false, hasSkidmarksPoint = false;
};

namespace WheelExtensions {
bool CheckHits(const std::vector<Ref<Wheel>>& wheels, bool needCheckBetweenWheels);  // whether they stand on terrain
}
