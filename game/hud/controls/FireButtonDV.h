#pragma once

#include "game/hud/controls/TintedFireButton.h"

class ClippedSprite;

// A fire button that also shows how far the gun has reloaded.
class FireButtonDV : public TintedFireButton {
public:
    Ref<ClippedSprite> reloadingCover;  // shrinks while the gun reloads; may be missing

    void EachFrame() override;
};
