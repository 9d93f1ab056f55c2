#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/widgets/ItemControl.h"

// Spare: a button that changes its colours while it is pressed, not its picture.
class YselleUpDownButton : public ItemControl {
public:
    std::vector<Ref<SceneObject>> objectsToChangeColor;
    Colour upStateSpriteColor, downStateSpriteColor, upStateLabelColor, downStateLabelColor;

    void SetColor();
    void ButtonDown() { SetColor(); }
    void ButtonUp() { SetColor(); }

    void BeforeFirstFrame() override { SetColor(); }
    void WhenEnabled() override;
    void WhenDisabled() override;
};
