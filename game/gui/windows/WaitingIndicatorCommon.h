#pragma once

#include "game/gui/windows/WaitingIndicatorMK.h"

// The splash screen's ring in all editions, although its base is named after Morkane. It is made from a template, and becomes a child of
// whatever is busy. If its parent is destroyed, and the ring with it, a new ring is made.
class WaitingIndicatorCommon : public WaitingIndicatorMK {
public:
    Ref<SceneObject> wrapperTemplate;

    void WhenWoken() override;

private:
    void MakeWrapper();
    void Replace();
};
