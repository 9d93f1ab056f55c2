#include "engine/physics/Collider.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"

SCENE_CLASS(Collider, Component, trigger, centre)

Collider::Collider() = default;
Collider::~Collider() = default;

Ref<RigidBody> Collider::Body() const {
    return body;
}

void Collider::WhenEnabled() {
    PhysicsScene::Add(*this);
    Update();
}

void Collider::WhenDisabled() {
    PhysicsScene::Remove(*this);
    Leave();
}

void Collider::Leave() {
    part.reset();
    body = {};
}

// Its place in the frame of its body's object, or in the world. `top` is that object, or the root.
Pose Collider::Place(const SceneObject*& top) const {
    Pose place{centre};
    for (const SceneObject* at = &object;; at = at->Parent().Pointer()) {
        top = at;
        if (body && at == &body->object) break;
        place = at->pose * place;
        if (!at->Parent()) break;
    }
    if (body) place = Pose{{}, {}, top->World().scale} * place;  // a body itself has no scale
    return place;
}

void Collider::Update() {
    // 1. Below another root, or no longer below its body, it looks for a body anew.
    const SceneObject* top = nullptr;
    Pose place = Place(top);
    if (!part || top != made.top || (body && top != &body->object)) {
        Leave();
        for (Ref<SceneObject> at = &object; at && !body; at = at->Parent())
            if (auto found = at->Get<RigidBody>(); found && found->body) body = found;
        place = Place(top);
    }

    // 2. Another shape makes another collider; all else changes the one there is.
    const Made now{CurrentForm(), trigger, place, top};
    if (!part || now.form != made.form || now.trigger != made.trigger || now.place.scale != made.place.scale) {
        part.reset();
        part = std::make_unique<PhysicsCollider>(
            PhysicsScene::World(),
            PhysicsCollider::Settings{.shape = Shape(place.scale), .pose = place, .layer = object.layer, .trigger = trigger},
            body ? body->body.get() : nullptr);
        part->component = this;
    } else {
        if (!(now.place == made.place)) part->MoveTo(place);
        part->Layer(object.layer);
    }
    made = now;
}

Box Collider::Bounds() const {
    if (part) {
        PhysicsScene::UpdateMoving();
        return part->Bounds();
    }
    const Pose place = object.World() * Pose{centre};
    return Shape(place.scale)->Bounds(place);
}
