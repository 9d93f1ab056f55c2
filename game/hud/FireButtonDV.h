#pragma once

#include "game/hud/FireButtonBase.h"

// The fire button of the tank edition: four colours tell whether it is pressed and whether the gun is being reloaded.
class FireButtonDV : public FireButtonBase {
public:
    Colour normalColor, normalPushedColor, reloadingColor, reloadingPushedColor;
    Ref<BaseSprite> bg;

    void SimulateReloading() override;

protected:
    void FireButton_Down() override;
    void FireButton_Up() override;
    void OnReloaded(EventId id, EventInfo* info) override;
};
