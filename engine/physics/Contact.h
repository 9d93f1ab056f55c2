#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Tracked.h"

class Collider;
class SceneObject;

// What a component is told of something that its object's body, or its own collider, touches.
struct Contact {
    Ref<Collider> collider;   // of the other side; none when the contact ends because that is gone
    Ref<SceneObject> object;  // the other body's, else the collider's own
    int layer = 0;            // of the collider when the contact began; the end has the same
    Vec3 point, normal;       // where they are deepest in each other; the normal points to the one who is told
    Vec3 relativeVelocity;    // of the other side, before the collision changed it
};
