#include "game/world/map/DescendingObject.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(DescendingObject, Component, hidingRatio, hidingSpeed, moveablePart, particleEffectTemplate, particleEffectPoint)

void DescendingObject::WhenWoken() {
    startPosition = moveablePart->Position();
    bounds = moveablePart->Get<ObjectRenderer>()->Bounds();
}

// Counts only colliders with a body, because whatever has none, such as the ground, can't drive away again. The barrier's own parts don't
// count either.
void DescendingObject::WhenEntered(Ref<Collider> visitor) {
    const Ref<SceneObject> family = object.Parent() ? object.Parent() : &object;
    if (visitor && visitor->Body() && !family->Holds(visitor->object)) visitors.push_back(visitor);
}

void DescendingObject::WhenLeft(Ref<Collider> visitor) {
    std::erase_if(visitors, [&](const Ref<Collider>& inside) { return !inside || inside == visitor; });
}

void DescendingObject::EachFrame() {
    if (IsNeedHiding()) Sink();
    if (IsNeedShowing() && !isHidingStarted) Rise();
}

void DescendingObject::Sink() {
    const bool arrived = MoveTo(startPosition - moveablePart->Rotation().Up() * (bounds.Size().y * hidingRatio));
    isHidingStarted = !arrived;
    isHidden = isHidden || arrived;
    if (arrived && !isEffectPlayed && particleEffectTemplate)
        EffectPoolDispatcher::GetFromPool(particleEffectTemplate, particleEffectPoint->Position(), /*rotation=*/{});
    isEffectPlayed = arrived;
}

void DescendingObject::Rise() {
    isHidden = !MoveTo(startPosition);
}

bool DescendingObject::MoveTo(Vec3 destination) {
    const Vec3 next = MoveTowards(moveablePart->Position(), destination, hidingSpeed * Now::frameTime);
    moveablePart->Position(next);
    return Near(next, destination);
}
