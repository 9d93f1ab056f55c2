#pragma once

#include <map>
#include <vector>

#include "engine/physics/Contact.h"
#include "engine/physics/PhysicsWorld.h"

class Component;
class RigidBody;

// Connects the scene's components with the physics world. Only this folder's sources include it.
struct PhysicsScene {
    static PhysicsWorld& World();

    static std::vector<RigidBody*> bodies;   // each adds and removes itself
    static std::vector<Collider*> moving;    // those that belong to a body, have just moved, or are new since the last step
    static std::vector<Collider*> standing;  // the scenery: there may be thousands

    static void Add(Collider& collider);
    static void Remove(Collider& collider);

    static void UpdateMoving(uint32_t layers);  // before each query, on the layers that it asks about
    static void Step();
    static float ShareOfStep();  // how far the time has come from the last step to the next, 0..1; 1 if the last step is long ago

private:
    static void UpdateAll();
    static void TellContacts();

    static double steppedUntil;  // in game time
    static size_t turn;          // the last one of `standing` that was updated

    // What touches now, by the ids of both sides. Whoever was told that a contact began is also told that it ended.
    struct Touching {
        Ref<Component> self;  // a body or a collider
        Contact contact;
        bool trigger = false;
    };
    static std::map<std::pair<int, int>, Touching> touching;
    static void Tell(const Touching& touch, PhysicsContact::Phase phase);
};
