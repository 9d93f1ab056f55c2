#pragma once

#include "engine/physics/Physics.h"

// A wheel on a spring. It carries, drives, brakes and steers the nearest RigidBody above it in the scene's tree. It is a ray and not solid:
// it stands only on the scenery, and nothing hits it. Its object's forward axis points ahead. Fields may change at any time.
class WheelCollider : public Component {
public:
    // At the target position, a spring carries its share of the body's weight, however heavy the body is.
    struct Spring {
        float spring = 35000;         // newtons a metre
        float damper = 4500;          // newtons for each metre a second
        float targetPosition = 0.5f;  // 0: fully extended, 1: fully compressed
    };

    // Force per newton of load, depending on the slip: the sliding speed divided by the rolling speed. It rises in a straight line to its
    // extremum and falls to its asymptote.
    struct FrictionCurve {
        float extremumSlip = 0.2f, extremumValue = 1;
        float asymptoteSlip = 0.5f, asymptoteValue = 0.75f;
        float stiffness = 1;  // multiplies both values

        float Slope() const;            // up to the extremum
        float Limit(float slip) const;  // the extremum's value, and beyond that slip the curve's
    };

    // Into how many parts a physics step is divided. A body uses the highest number that one of its wheels asks for.
    struct SubSteps {
        float speedThreshold = 5;  // metres a second
        int below = 5, above = 3;
    };

    Vec3 centre;                      // the hub's highest position, relative to the object
    float radius = 0.5f, mass = 20;   // metres, kilograms
    float suspensionDistance = 0.3f;  // metres that the hub can sink
    Spring suspensionSpring;
    FrictionCurve forwardFriction, sidewaysFriction;
    SubSteps subSteps;
    float coastingDrag = 0;  // how strongly an idle engine slows the wheel, as a share of its load

    float motorTorque = 0, brakeTorque = 0;  // newton metres
    float steerAngle = 0;                    // degrees, to the right

    static uint32_t GroundLayers();
    const Physics::Hit& GroundHit() const { return groundHit; }  // of the last step; none in the air
    Vec3 HubPosition() const;                                    // in the world, for this frame's picture

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class WheelSolver;

    Ref<RigidBody> body;
    Physics::Hit groundHit;
    float previousTravel = 0, travel = 0;       // of the hub below its highest position, before and after the last step
    float treadSpeed = 0;                       // its spin times its radius
    float forwardForce = 0, sidewaysForce = 0;  // from the ground; the next step begins with them
};
