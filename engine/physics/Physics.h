#pragma once

#include <vector>

#include "engine/objects/Layers.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

class PhysicsWorld;

// The scene's physics world. Queries see every pose that was written before them; only scenery that has just begun to move may be found in
// its old place for up to 0.1 s. Rays and sweeps never report what they start in, and only a capsule hits the back of a surface.
namespace Physics {
struct Hit {
    Vec3 point, normal;
    float distance = 0;
    Ref<Collider> collider;

    explicit operator bool() const { return bool(collider); }
    Ref<SceneObject> Object() const;  // the body's object, or the collider's if it has no body
};

enum class Triggers { Included, Ignored };

Hit Ray(Vec3 from, Vec3 direction, float length = INFINITY, uint32_t layers = Layers::All, Triggers triggers = Triggers::Included);
Hit Line(Vec3 from, Vec3 to, uint32_t layers = Layers::All, Triggers triggers = Triggers::Included);
Hit SphereSweep(Vec3 from, float radius, Vec3 direction, float length = INFINITY, uint32_t layers = Layers::All,
                Triggers triggers = Triggers::Included);
std::vector<Hit> CapsuleSweep(Vec3 end, Vec3 otherEnd, float radius, Vec3 direction, float length, uint32_t layers = Layers::All,
                              Triggers triggers = Triggers::Included);  // every collider on the way, in no particular order
std::vector<Ref<Collider>> InSphere(Vec3 centre, float radius, uint32_t layers = Layers::All, Triggers triggers = Triggers::Included);

PhysicsWorld& World();
void Step();  // called by the host, once for each step that is due
}
