/*
 * Builds a box shape and finds the closest point on or in it.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(BoxCollider, Collider, size)

Vec3 BoxCollider::ClosestPoint(Vec3 point) const {
    const Pose world = object.World();
    // Clamps in the object's own space, because there the box is axis-aligned even if the object
    // is turned.
    return world.Point(ClosestIn(Box::Around(centre, size), world.PointInside(point)));
}

PhysicsShape::Pointer BoxCollider::Shape(Vec3 scale) const {
    return PhysicsShape::Box(size * scale);
}
