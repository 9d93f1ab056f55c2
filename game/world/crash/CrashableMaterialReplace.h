#pragma once

#include "game/world/crash/CrashableObjectBase.h"

class Material;

// Scenery that gets another material when it breaks: scorched, or gone dark.
class CrashableMaterialReplace : public CrashableObjectBase {
public:
    Shared<Material> crashMaterial;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override { object.Active(true); }  // shows a hidden object again, but doesn't bring back the old material
};
