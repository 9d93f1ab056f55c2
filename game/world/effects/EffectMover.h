#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

// Makes an effect follow a moving object.
class EffectMover : public Component {
public:
    void SetTarget(const Ref<SceneObject>& newTarget, bool keepRotationOfTarget = false);  // null: the effect stays where it is

    void EachFrameLate() override;

private:
    Ref<SceneObject> target;
    Vec3 localPositionToTarget;
    bool needKeepRotationOfTarget = false;
};
