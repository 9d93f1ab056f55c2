#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

// A barrier or bollard that sinks into the ground while a vehicle is in its zone, and rises again behind it.
class DescendingObject : public Component {
public:
    float hidingRatio = 0.7f;                                      // fraction of its height that sinks
    float hidingSpeed = 3;                                         // metres a second, down and up
    Ref<SceneObject> moveablePart;                                 // with a renderer
    Ref<SceneObject> particleEffectTemplate, particleEffectPoint;  // an optional effect when it has sunk, and its place

    bool IsNeedHiding() const { return !visitors.empty() || isHidingStarted; }
    bool IsNeedShowing() const { return visitors.empty() && isHidden; }

    void WhenWoken() override;
    void WhenEntered(Ref<Collider> visitor) override;
    void WhenLeft(Ref<Collider> visitor) override;
    void EachFrame() override;

private:
    void Sink();
    void Rise();
    bool MoveTo(Vec3 destination);  // moves it by one frame's step, and returns whether it has arrived

    bool isHidingStarted = false;         // on its way down, which it finishes even if the vehicle has left
    bool isHidden = false;                // it has been down and isn't all the way up again
    bool isEffectPlayed = false;          // in this descent
    std::vector<Ref<Collider>> visitors;  // not just their number, because those that are destroyed in the zone have to be dropped, too
    Vec3 startPosition;
    Box bounds;
};
