#include "engine/physics/PhysicsScene.h"

#include "engine/objects/Layers.h"
#include "engine/objects/Now.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelSolver.h"

std::vector<RigidBody*> PhysicsScene::bodies;
std::vector<Collider*> PhysicsScene::moving, PhysicsScene::standing;
double PhysicsScene::steppedUntil = 0;
size_t PhysicsScene::turn = 0;
std::map<std::pair<int, int>, PhysicsScene::Touching> PhysicsScene::touching;

PhysicsWorld& PhysicsScene::World() {
    // Never destroyed, because the last components may outlive all static objects.
    static auto* world = new PhysicsWorld;
    return *world;
}

void PhysicsScene::Add(Collider& collider) {
    moving.push_back(&collider);
}

void PhysicsScene::Remove(Collider& collider) {
    std::erase(moving, &collider);
    std::erase(standing, &collider);
}

void PhysicsScene::UpdateMoving(uint32_t layers) {
    for (auto* body : bodies) body->TakePose();
    for (auto* collider : moving)  // including one that has just left these layers, where the world still has it
        if ((Layers::Bit(collider->object.layer) | Layers::Bit(collider->made.layer)) & layers) collider->Update();
}

void PhysicsScene::UpdateAll() {
    // 1. Colliders without a body that have come to rest join the scenery.
    UpdateMoving(~0u);
    std::erase_if(moving, [](Collider* collider) {
        if (collider->Moves()) return false;
        standing.push_back(collider);
        return true;
    });

    // 2. Each step updates a fifth of the scenery, so a gate is noticed within 0.1 s after it begins to open.
    for (size_t count = standing.size() / 5 + 1; count > 0 && !standing.empty(); --count) {
        turn = (turn + 1) % standing.size();
        Collider*& collider = standing[turn];
        collider->Update();
        if (!collider->Moves()) continue;
        moving.push_back(collider);
        collider = standing.back();
        standing.pop_back();
    }
}

void PhysicsScene::Step() {
    UpdateAll();
    for (auto* body : bodies)
        if (body->HasWheels()) WheelSolver::Carry(World(), *body->body, body->object.World(), body->wheels);
    World().Step();
    steppedUntil += Now::physicsStep;
    for (auto* body : bodies) body->ShowPose(body->body->Current());
    TellContacts();
}

float PhysicsScene::ShareOfStep() {
    const double share = (Now::time - steppedUntil) / Now::physicsStep;
    return share >= 0 && share < 1 ? float(share) : 1;
}

void PhysicsScene::TellContacts() {
    using Phase = PhysicsContact::Phase;
    // 1. Collect all contacts first, because a component that is told may destroy anything.
    std::vector<std::pair<Touching, Phase>> told;
    for (const auto& from : World().Contacts()) {
        const std::pair key(from.self, from.other);
        if (from.phase == Phase::Ended) {
            if (auto ended = touching.extract(key)) told.emplace_back(std::move(ended.mapped()), from.phase);
            continue;
        }
        Touching& touch = touching[key];
        Contact& contact = touch.contact;
        if (from.phase == Phase::Begun) {
            // `part` is the collider that touches; `self` may be its whole body.
            const auto &own = *World().Collider(from.part), &other = *World().Collider(from.other);
            touch.trigger = from.trigger;
            if (own.Body() && !from.trigger)
                touch.self = own.Body()->component;
            else
                touch.self = own.component;
            contact.collider = other.component;
            contact.object = other.Body() ? &other.Body()->component->object : &other.component->object;
            contact.layer = other.Layer();
        }
        contact.point = from.point;
        contact.normal = from.normal;
        contact.relativeVelocity = from.relativeVelocity;
        told.emplace_back(touch, from.phase);
    }

    // 2. Report the ends first, so that a component that counts contacts never counts one twice.
    for (const auto& [touch, phase] : told)
        if (phase == Phase::Ended) Tell(touch, phase);
    for (const auto& [touch, phase] : told)
        if (phase != Phase::Ended) Tell(touch, phase);
}

void PhysicsScene::Tell(const Touching& touch, PhysicsContact::Phase phase) {
    using Phase = PhysicsContact::Phase;
    if (!touch.self) return;

    const auto tell = [&](Component& one) {
        const auto& [self, contact, trigger] = touch;
        if (phase == Phase::Begun) trigger ? one.WhenEntered(contact.collider) : one.WhenContactBegins(contact);
        if (phase == Phase::Going) trigger ? one.WhileInside(contact.collider) : one.WhenContactStays(contact);
        if (phase == Phase::Ended) trigger ? one.WhenLeft(contact.collider) : one.WhenContactEnds(contact);
    };

    // A contact is reported to the components beside the body, a visitor also to those above the trigger.
    for (Ref<SceneObject> object = &touch.self->object; object; object = object->Parent()) {
        for (auto& component : object->GetAll<Component>()) {
            if (!component) continue;
            try {
                tell(*component);
            } catch (...) {
                component->LogFailure(touch.trigger ? "being told of a visitor" : "being told of a contact");
            }
        }
        if (!touch.trigger) break;
    }
}
