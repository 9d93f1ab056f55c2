#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class Material;

// Spare: makes its children breakable, to try a place out before its scenery has templates of its own.
class setCrashBuild : public Component {
public:
    Shared<Material> crashMaterialSet;
    std::vector<Ref<SceneObject>> particleTemplatesSet;
    bool SetCrash = false;  // set it for one frame only: each further frame adds the same again

    void EachFrame() override;

private:
    void MakeBreakable(const Ref<SceneObject>& child) const;
};
