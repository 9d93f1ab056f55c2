#pragma once

#include <vector>

#include "engine/objects/Component.h"

// Spare: moves characters down on 5:4 screens, where they would be too high.
class SpriteHelper : public Component {
public:
    std::vector<Ref<SceneObject>> ladies;

    void BeforeFirstFrame() override;
};
