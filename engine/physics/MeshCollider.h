#pragma once

#include "engine/models/Mesh.h"
#include "engine/objects/Shared.h"
#include "engine/physics/Collider.h"

// The surface of a mesh, for ground: it is hit from outside only. A trigger, or part of a body, gets the convex hull of the mesh instead.
// Kerbs, walls and houses should be convex, too, because the edges of a mesh throw tanks off their course.
class MeshCollider : public Collider {
public:
    Shared<Mesh> mesh;
    bool convex = false;

    PhysicsShape::Pointer Shape(Vec3 scale) const override;

protected:
    Form CurrentForm() const override;
};
