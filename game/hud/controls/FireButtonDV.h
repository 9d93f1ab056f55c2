#pragma once

#include "game/hud/controls/TintedFireButton.h"

class ClippedSprite;

// Beside its colours it shows how far the gun is reloaded.
class FireButtonDV : public TintedFireButton {
public:
    Ref<ClippedSprite> reloadingCover;  // shrinks while the gun is reloaded; may be missing

    void EachFrame() override;
};
