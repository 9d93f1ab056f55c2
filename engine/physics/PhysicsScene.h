#pragma once

#include <map>
#include <vector>

#include "engine/physics/Contact.h"
#include "engine/physics/PhysicsWorld.h"

class Component;
class RigidBody;

// What stands between the scene's components and the physics world. Only this folder's sources include it.
struct PhysicsScene {
    static PhysicsWorld& World();

    static std::vector<RigidBody*> bodies;   // each puts itself in, and takes itself out
    static std::vector<Collider*> moving;    // belong to a body, have just moved, or are new since the last step
    static std::vector<Collider*> standing;  // the scenery, which may be thousands

    static void Add(Collider& collider);
    static void Remove(Collider& collider);

    static void UpdateMoving(uint32_t layers);  // before each query, on the layers that it asks about
    static void Step();
    static float ShareOfStep();  // how much of the next step has passed since the last one; 1 also when that is long ago

private:
    static void UpdateAll();
    static void TellContacts();

    static double steppedUntil;  // in game time
    static size_t turn;          // the last one of `standing` that was brought up to date

    // What touches now, by the ids of both sides: whoever was told of a begin is told of its end.
    struct Touching {
        Ref<Component> self;  // a body or a collider
        Contact contact;
        bool trigger = false;
    };
    static std::map<std::pair<int, int>, Touching> touching;
    static void Tell(const Touching& touch, PhysicsContact::Phase phase);
};
