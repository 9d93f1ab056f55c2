#pragma once

#include "game/startup/WaitingIndicatorMK.h"

// The ring that turns while something takes its time, in all editions, though its base is named after Morkane. It is made from a template,
// and shown below whatever is busy; when that is destroyed with the ring, a new one is made.
class WaitingIndicatorCommon : public WaitingIndicatorMK {
public:
    Ref<SceneObject> wrapperTemplate;

    void WhenWoken() override;

private:
    void MakeWrapper();
    void Replace();
};
