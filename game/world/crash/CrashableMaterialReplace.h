#pragma once

#include "game/world/crash/CrashableObjectBase.h"

class Material;

// Scenery that breaks by getting another material: scorched, or gone dark.
class CrashableMaterialReplace : public CrashableObjectBase {
public:
    Shared<Material> crashMaterial;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override { object.Active(true); }  // shown again if anything has hidden it; the other material stays
};
