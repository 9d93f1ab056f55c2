#include "game/world/map/GateControl.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "engine/objects/Now.h"
#include "engine/physics/SphereCollider.h"
#include "engine/sound/AudioSource.h"
#include "game/world/map/GateTrigger.h"

SCENE_CLASS(GateControl, Component, addTrigger, leftDoor, rightDoor, travelDistance, time, direction, soundfxOpen, soundfxClose, Open,
            Close)

void GateControl::BeforeFirstFrame() {
    const Vec3 travel = object.World().Direction(direction) * travelDistance;
    if (leftDoor) closedLeft = leftDoor->Position();
    if (rightDoor) closedRight = rightDoor->Position();
    openLeft = closedLeft - travel;
    openRight = closedRight + travel;
    if (!addTrigger) return;

    const auto zone = SceneObject::Create("Trigger", &object);
    zone->layer = Layers::Named("Sensor");  // otherwise the ground would open it
    zone->Position(object.Position() + Vec3::Up);
    const auto sphere = zone->Add<SphereCollider>();
    sphere->radius = 2;
    sphere->trigger = true;
    zone->Add<GateTrigger>()->gate = this;
}

void GateControl::Open() {
    if (!inTransition) Run(Move(true));
}

void GateControl::Close() {
    if (!inTransition) Run(Move(false));
}

Routine GateControl::Move(bool opening) {
    inTransition = true;
    const Finally done{[this] { inTransition = false; }};  // also if the gate is hidden halfway
    const auto& sound = opening ? soundfxOpen : soundfxClose;
    if (const auto source = object.Get<AudioSource>(); source && sound) source->PlayOneShot(sound);

    // Each step starts from where the doors are, not from where they were at first, so they are nearly there at half time.
    for (float t = 0; t <= 1;) {
        t += Now::frameTime / time;
        const float share = SmoothStep(0, 1, t);
        if (leftDoor) leftDoor->Position(Lerp(leftDoor->Position(), opening ? openLeft : closedLeft, share));
        if (rightDoor) rightDoor->Position(Lerp(rightDoor->Position(), opening ? openRight : closedRight, share));
        co_await NextFrame;
    }
    open = opening;
}

void GateControl::Reset() {
    const auto children = object.Children();
    leftDoor = children.size() > 0 ? children[0] : Ref<SceneObject>();
    rightDoor = children.size() > 1 ? children[1] : Ref<SceneObject>();
}

void GateControl::RemoveChildren() {
    for (const auto& child : object.Children()) child->Destroy();
}
