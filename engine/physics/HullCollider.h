#pragma once

#include <vector>

#include "engine/physics/Collider.h"

// The convex hull of some points: a track with raised ends, a rock, a roof.
class HullCollider : public Collider {
public:
    std::vector<Vec3> points;

    PhysicsShape::Pointer Shape(Vec3 scale) const override;

protected:
    Form CurrentForm() const override;
};
