#pragma once

#include "game/hud/controls/FireButtonBase.h"

class ClippedSprite;

// The fire button of the tank edition: four colours tell whether it is pressed and whether the gun is being reloaded.
class FireButtonDV : public FireButtonBase {
public:
    Colour normalColor, normalPushedColor, reloadingColor, reloadingPushedColor;
    Ref<BaseSprite> bg;
    Ref<ClippedSprite> reloadingCover;  // shrinks while the gun is reloaded; may be missing

    void EachFrame() override;
};
