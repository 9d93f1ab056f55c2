#pragma once

#include "engine/physics/Physics.h"

// Carries a body on a spring, and drives, brakes and steers it: the nearest RigidBody above it in the scene's tree. It is a ray and nothing
// solid: it stands on the scenery only, and nothing hits it. Its object points ahead. Fields may change at any time.
class WheelCollider : public Component {
public:
    // At its target it bears its share of the body's weight, however heavy that is.
    struct Spring {
        float spring = 35000;         // newtons a metre
        float damper = 4500;          // newtons for each metre a second
        float targetPosition = 0.5f;  // 0: hanging out, 1: pressed in
    };

    // Force for each newton of load, by slip: the speed of sliding over the speed of rolling. It rises straight to its extremum and
    // sinks to its asymptote.
    struct FrictionCurve {
        float extremumSlip = 0.2f, extremumValue = 1;
        float asymptoteSlip = 0.5f, asymptoteValue = 0.75f;
        float stiffness = 1;  // multiplies both values

        float Slope() const;            // up to the extremum
        float Limit(float slip) const;  // the extremum, and beyond it the curve
    };

    // Into how many parts a physics step is cut. A body takes the most that one of its wheels asks for.
    struct SubSteps {
        float speedThreshold = 5;  // metres a second
        int below = 5, above = 3;
    };

    Vec3 centre;                      // the highest place of the hub, in the object's frame
    float radius = 0.5f, mass = 20;   // metres, kilograms
    float suspensionDistance = 0.3f;  // metres that the hub can sink
    Spring suspensionSpring;
    FrictionCurve forwardFriction, sidewaysFriction;
    SubSteps subSteps;
    float coastingDrag = 0;  // share of its load by which an idle engine holds it back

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
    float previousTravel = 0, travel = 0;       // of the hub below its highest place, before and after the last step
    float treadSpeed = 0;                       // its spin times its radius
    float forwardForce = 0, sidewaysForce = 0;  // of the ground; the next step begins with them
};
