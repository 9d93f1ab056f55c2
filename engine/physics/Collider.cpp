#include "engine/physics/Collider.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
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

bool Collider::Moves() const {
    constexpr double atRest = 1;  // seconds since the last movement
    return body || Now::time - movedAt < atRest;
}

void Collider::Leave() {
    part.reset();
    body = {};
}

void Collider::LookForBody() {
    if (!part) return;
    Leave();
    PhysicsScene::Remove(*this);  // added anew, it is updated by the next step, even if it was scenery
    PhysicsScene::Add(*this);
}

// Its pose relative to its body, or in the world if it has none. Sets `top` to the body's object or to the root.
Pose Collider::Place(const SceneObject*& top) const {
    Pose place{centre};
    const SceneObject* end = body ? &body->object : nullptr;
    for (const SceneObject* at = &object; at; at = at->Parent().Pointer()) {
        top = at;
        if (at == end) break;
        place = at->pose * place;
    }
    if (body) place = Pose{{}, {}, top->World().scale} * place;  // a body itself has no scale
    return place;
}

bool Collider::IsWhereItWas() {
    const SceneObject* const end = body ? &body->object : nullptr;
    size_t steps = 0;
    bool same = true;
    for (const SceneObject* at = &object; at; at = at->Parent().Pointer(), ++steps) {
        // Colliders move along with their body, so only the body's scale matters here.
        const Pose pose = at == end ? Pose{{}, {}, at->pose.scale} : at->pose;
        if (steps == way.size()) way.emplace_back();
        auto& [object, lastPose] = way[steps];
        if (object != at || !(lastPose == pose)) {
            object = at;
            lastPose = pose;
            same = false;
        }
        if (at == end) {
            ++steps;
            break;
        }
    }
    same &= steps == way.size();
    way.resize(steps);
    return same;
}

void Collider::Update() {
    // 1. If it is new, below another root or no longer below its body, look for a body again.
    const SceneObject* top = made.top;
    Pose place = IsWhereItWas() && part && centre == madeCentre ? made.place : Place(top);
    madeCentre = centre;
    if (!part || top != made.top) {
        Leave();
        for (Ref<SceneObject> at = &object; at && !body; at = at->Parent())
            if (auto found = at->Get<RigidBody>(); found && found->body) body = found;
        place = Place(top);
    }

    // 2. If the form, the scale or `trigger` has changed, make a new part. Otherwise change the existing one.
    const Made now{CurrentForm(), trigger, object.layer, place, top};
    if (!part || now.form != made.form || now.trigger != made.trigger || now.place.scale != made.place.scale) {
        part.reset();
        made = now;  // even if there is no shape yet
        const auto shape = Shape(place.scale);
        if (!shape) return;
        part = std::make_unique<PhysicsCollider>(
            PhysicsScene::World(), PhysicsCollider::Settings{.shape = shape, .pose = place, .layer = object.layer, .trigger = trigger},
            body ? body->body.get() : nullptr);
        part->component = this;
    } else {
        if (now.place != made.place) {
            part->MoveTo(place);
            movedAt = Now::time;
        }
        if (now.layer != made.layer) part->Layer(now.layer);
    }
    made = now;
}

Vec3 Collider::ClosestIn(const Box& box, Vec3 point) {
    return {Clamp(point.x, box.min.x, box.max.x), Clamp(point.y, box.min.y, box.max.y), Clamp(point.z, box.min.z, box.max.z)};
}

Vec3 Collider::ClosestPoint(Vec3 point) const {
    return ClosestIn(Bounds(), point);
}

Box Collider::Bounds() const {
    const Pose place = object.World() * Pose{centre};
    if (part && made.form == CurrentForm()) return part->Shape().Bounds(place);
    const auto shape = Shape(place.scale);
    return shape ? shape->Bounds(place) : Box{place.position, place.position};
}
