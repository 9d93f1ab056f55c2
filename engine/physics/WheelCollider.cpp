/*
 * Ties a wheel to its body while enabled and supplies the grip curves and hub position;
 * WheelSolver updates the travel.
 */
#include "engine/physics/WheelCollider.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/PhysicsScene.h"

SCENE_RECORD(WheelCollider::Spring, spring, damper, targetPosition)
SCENE_RECORD(WheelCollider::FrictionCurve, extremumSlip, extremumValue, asymptoteSlip, asymptoteValue, stiffness)
SCENE_CLASS(WheelCollider, Component, centre, radius, mass, suspensionDistance, suspensionSpring, forwardFriction, sidewaysFriction,
            coastingDrag)

float WheelCollider::FrictionCurve::Slope() const {
    // The floor avoids dividing by zero when the extremum is at slip 0.
    return stiffness * extremumValue / std::max(extremumSlip, 0.001f);
}

float WheelCollider::FrictionCurve::Limit(float slip) const {
    // With the default curve, slip 0.35 is halfway, so the limit is 0.875.
    return stiffness * SmoothStep(extremumValue, asymptoteValue, InverseLerp(extremumSlip, asymptoteSlip, slip));
}

uint32_t WheelCollider::GroundLayers() {
    static const uint32_t scenery = Layers::Mask({"Default", "Terrain"});
    return scenery;
}

Vec3 WheelCollider::HubPosition() const {
    const Pose world = object.World();
    return world.Point(centre) - world.rotation.Up() * Lerp(previousTravel, travel, PhysicsScene::ShareOfStep());
}

void WheelCollider::WhenEnabled() {
    // By default 0.3 * (1 - 0.5) = 0.15; equal values keep the first picture from blending in an
    // old travel.
    previousTravel = travel = suspensionDistance * (1 - suspensionSpring.targetPosition);
    body = object.GetAbove<RigidBody>();
    if (body) body->wheels.push_back(this);
}

void WheelCollider::WhenDisabled() {
    // The body's list holds plain pointers, so a disabled wheel must leave it.
    if (body) std::erase(body->wheels, this);
    groundHit = {};
}
