#pragma once

#include "game/startup/WaitingIndicatorMK.h"

// Makes what is seen of it from a template, and anew when a page dies below which it was shown.
class WaitingIndicatorCommon : public WaitingIndicatorMK {
public:
    Ref<SceneObject> wrapperTemplate;

    void WhenWoken() override;

private:
    void MakeWrapper();
    void Replace();
};
