#include "engine/physics/BoxCollider.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(BoxCollider, Collider, size)

PhysicsShape::Pointer BoxCollider::Shape(Vec3 scale) const {
    return PhysicsShape::Box(size * scale);
}
