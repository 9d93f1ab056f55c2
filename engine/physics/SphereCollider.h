/*
 * A round collider, described to its base class by the unscaled radius alone.
 */
#pragma once

#include "engine/physics/Collider.h"

class SphereCollider : public Collider {
public:
    float radius = 0.5f;

    PhysicsShape::Pointer Shape(Vec3 scale) const override;

protected:
    Form CurrentForm() const override { return {{radius, 0, 0}}; }
};
