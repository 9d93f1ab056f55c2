#pragma once

#include "game/world/crash/CrashableObjectReplace.h"

// Scenery that is replaced by one of several broken models, rotated at random.
class CrashableObjectReplaceRandom : public CrashableObjectReplace {
public:
    std::vector<Ref<SceneObject>> crashObjects;
    float maxRandomRotationAngle = 0;  // degrees about the vertical

protected:
    void CrashItself(Ref<Collider> collider) override;
};
