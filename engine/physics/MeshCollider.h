#pragma once

#include "engine/models/Mesh.h"
#include "engine/objects/Shared.h"
#include "engine/physics/Collider.h"

// The surface of a mesh, for ground: it is hit from outside only. What is part of a body, or a trigger, gets the convex
// body around its mesh instead, and so should curbs, walls and houses, for the edges of a mesh throw tanks off their course.
class MeshCollider : public Collider {
public:
    Shared<Mesh> mesh;
    bool convex = false;

    PhysicsShape::Pointer Shape(Vec3 scale) const override;

protected:
    Form CurrentForm() const override;
};
