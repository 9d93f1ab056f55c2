#pragma once

#include "game/world/crash/CrashableObjectBase.h"

class Material;

// Scenery that gets another material when it breaks: scorched, or gone dark.
class CrashableMaterialReplace : public CrashableObjectBase {
public:
    Shared<Material> crashMaterial;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override { object.Active(true); }  // shown again if something has hidden it; it keeps the new material
};
