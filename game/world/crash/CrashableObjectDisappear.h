#pragma once

#include "game/world/crash/CrashableObjectBase.h"

// Nothing is left of it.
class CrashableObjectDisappear : public CrashableObjectBase {
protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override { object.Active(true); }
};
