#pragma once

#include "game/world/crash/CrashableObjectReplace.h"

// Scenery whose place is taken by one of several broken models, turned by chance.
class CrashableObjectReplaceRandom : public CrashableObjectReplace {
public:
    std::vector<Ref<SceneObject>> crashObjects;
    float maxRandomRotationAngle = 0;  // degrees about the vertical

protected:
    void CrashItself(Ref<Collider> collider) override;
};
