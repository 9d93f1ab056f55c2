#pragma once

#include "game/world/crash/CrashableObjectBase.h"

// Scenery that disappears when it breaks.
class CrashableObjectDisappear : public CrashableObjectBase {
protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override { object.Active(true); }
};
