/*
 * Makes a convex hull from scaled points, or no shape without points.
 */
#include "engine/physics/HullCollider.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(HullCollider, Collider, points)

PhysicsShape::Pointer HullCollider::Shape(Vec3 scale) const {
    if (points.empty()) return {};
    std::vector<Vec3> scaled;
    for (Vec3 point : points) scaled.push_back(point * scale);
    return PhysicsShape::Hull(scaled);
}

Collider::Form HullCollider::CurrentForm() const {
    Vec3 sum;  // enough to notice changes, even of the points' order
    // For x values 1 and 2 this gives 3.1, for 2 and 1 it gives 3.2.
    for (Vec3 point : points) sum = sum * 1.1f + point;
    return {sum, points.data()};
}
