#pragma once

#include "engine/widgets/ItemControl.h"

// Shows one object while it is pressed, and another one while it isn't. Both may be missing.
class UpDownButton : public ItemControl {
public:
    Ref<SceneObject> upObject, downObject;

    void WhenWoken() override;
    void WhenEnabled() override { Show(); }

private:
    void Show();
};
