#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// A barrier or bollard that sinks into the ground while a vehicle is in its zone, and rises behind it.
class DescendingObject : public Component {
public:
    float hidingRatio = 0.7f;                                      // the share of its height that sinks
    float hidingSpeed = 3;                                         // metres a second, down and up
    Ref<SceneObject> moveablePart;                                 // with a renderer
    Ref<SceneObject> particleEffectTemplate, particleEffectPoint;  // what shows when it has sunk, if anything, and where

    bool IsNeedHiding() const { return !visitors.empty() || isHidingStarted; }
    bool IsNeedShowing() const { return visitors.empty() && isHidden; }

    void WhenWoken() override;
    void WhenEntered(Ref<Collider> visitor) override;
    void WhenLeft(Ref<Collider> visitor) override;
    void EachFrame() override;

private:
    void Sink();
    void Rise();
    bool MoveTo(Vec3 destination);  // one frame's way; true when it is there

    bool isHidingStarted = false;         // on its way down, which it finishes even when the vehicle has left
    bool isHidden = false;                // it has been down and isn't all the way up again
    bool isEffectPlayed = false;          // in this descent
    std::vector<Ref<Collider>> visitors;  // not a count: one that is destroyed inside can't be asked for its body when it leaves
    Vec3 startPosition;
    Box bounds;
};
