#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"

class Collider;
class SceneObject;

// What a component is told about a contact of its object's body, or of its own collider.
struct Contact {
    Ref<Collider> collider;   // the other side's; none if the contact ended because that collider is gone
    Ref<SceneObject> object;  // the other body's object, or the other collider's if it has no body
    int layer = 0;            // the other collider's when the contact began; the same until it ends
    Vec3 point, normal;       // the deepest point; the normal points to the component that is told
    Vec3 relativeVelocity;    // the other side's, before the collision changed it
};
