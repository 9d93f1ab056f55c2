/*
 * Makes a sphere that grows with the largest scale: 0.5 at (1, 3, 2) gives 1.5.
 */
#include "engine/physics/SphereCollider.h"

#include <algorithm>

#include "engine/data/SceneClass.h"

SCENE_CLASS(SphereCollider, Collider, radius)

PhysicsShape::Pointer SphereCollider::Shape(Vec3 scale) const {
    return PhysicsShape::Sphere(radius * std::max({scale.x, scale.y, scale.z}));
}
