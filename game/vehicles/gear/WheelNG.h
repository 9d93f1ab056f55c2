#pragma once

#include "engine/math/Maths.h"
#include "engine/physics/WheelCollider.h"
#include "game/vehicles/gear/ISkidmarksHittable.h"

class TankControllerNG;

// Shows a wheel where its collider is. Only the vehicle's owner runs that collider; other devices find the ground with a ray.
class WheelNG : public Component, public ISkidmarksHittable {
public:
    Ref<WheelCollider> col;  // on an object of its own
    Ref<SceneObject> wheel;  // the visible part

    // Copied from its axle.
    bool isSteering = false, limitVisualAngle = false;
    float maxVisualAngle = 50;  // degrees
    float steerQualifier = 1;   // below 0 it steers the other way

    static float SpeedToRpm(float speed, float radius) { return speed / (radius * 2 * Pi / 60); }

    void BeforeFirstFrame() override;
    void EachFrame() override;
    // Switches the collider on if this device runs the vehicle, otherwise off. Called again when a bot gets another master.
    void OnNowImMaster();

    bool IsHitGround() const override { return isHitGround; }  // as of the last TryGetGroundTouchHit
    bool TryGetGroundTouchHit(Vec3& point, Vec3& normal) override;
    bool HasSkidmarksPoint() const override { return hasSkidmarksPoint; }
    void HasSkidmarksPoint(bool value) override { hasSkidmarksPoint = value; }

private:
    Vec3 FeelForGround();  // returns where the hub is above it

    Ref<TankControllerNG> tc;
    Physics::Hit cloneHit;
    bool isHitGround = false, isCloneHitGround = false, hasSkidmarksPoint = false;
    float rotationValue = 0, steer = 0;  // degrees
};
