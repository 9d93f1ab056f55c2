#pragma once

#include "game/world/crash/CrashableObjectBase.h"

class Material;

// It stays where it is, in another material: scorched, or gone dark.
class CrashableMaterialReplace : public CrashableObjectBase {
public:
    Shared<Material> crashMaterial;

protected:
    void CrashItself(Ref<Collider> collider) override;
    void RestoreItself() override { object.Active(true); }
};
