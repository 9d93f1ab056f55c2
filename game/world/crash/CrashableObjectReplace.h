#pragma once

#include "game/world/crash/CrashableObjectBase.h"

// Scenery whose place is taken by a broken model.
class CrashableObjectReplace : public CrashableObjectBase {
public:
    Ref<SceneObject> crashObject;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override;

private:
    Remains remains;
};
