/*
 * Gives a collider the form of a box, which is made anew whenever `size` changes.
 */
#pragma once

#include "engine/physics/Collider.h"

class BoxCollider : public Collider {
public:
    Vec3 size{1, 1, 1};

    Vec3 ClosestPoint(Vec3 point) const override;
    PhysicsShape::Pointer Shape(Vec3 scale) const override;

protected:
    Form CurrentForm() const override { return {size}; }
};
