#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/widgets/ItemControl.h"

// Other colours while it is pressed, in place of other pictures.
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
