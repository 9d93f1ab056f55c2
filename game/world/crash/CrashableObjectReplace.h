#pragma once

#include "game/world/crash/CrashableObjectBase.h"

// A broken model takes its place.
class CrashableObjectReplace : public CrashableObjectBase {
public:
    Ref<SceneObject> crashObject;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override;

private:
    Remains remains;
};
