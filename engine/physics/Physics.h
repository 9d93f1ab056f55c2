#pragma once

#include <vector>

#include "engine/objects/Layers.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

class PhysicsWorld;

// The scene's one physics world. Queries see every pose that was written before them; only scenery that stood still is found where it was
// for another tenth of a second. Rays and sweeps never report what they start in, and only a capsule meets the back of a surface.
namespace Physics {
struct Hit {
    Vec3 point, normal;
    float distance = 0;
    Ref<Collider> collider;

    explicit operator bool() const { return bool(collider); }
    Ref<SceneObject> Object() const;  // the body's, else the collider's own
};

enum class Triggers { Included, Ignored };

Hit Ray(Vec3 from, Vec3 direction, float length = INFINITY, uint32_t layers = Layers::All, Triggers triggers = Triggers::Included);
Hit Line(Vec3 from, Vec3 to, uint32_t layers = Layers::All, Triggers triggers = Triggers::Included);
Hit SphereSweep(Vec3 from, float radius, Vec3 direction, float length = INFINITY, uint32_t layers = Layers::All,
                Triggers triggers = Triggers::Included);
std::vector<Hit> CapsuleSweep(Vec3 end, Vec3 otherEnd, float radius, Vec3 direction, float length, uint32_t layers = Layers::All,
                              Triggers triggers = Triggers::Included);  // every collider on the way, in no order
std::vector<Ref<Collider>> InSphere(Vec3 centre, float radius, uint32_t layers = Layers::All, Triggers triggers = Triggers::Included);

PhysicsWorld& World();
void Step();  // called by the host, once for each step that has come due
}
