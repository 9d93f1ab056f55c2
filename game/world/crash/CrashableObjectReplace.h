#pragma once

#include "game/world/crash/CrashableObjectBase.h"

// Scenery that is replaced by a broken model.
class CrashableObjectReplace : public CrashableObjectBase {
public:
    Ref<SceneObject> crashObject;  // the broken model, hidden until then

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override;

private:
    Remains remains;
};
