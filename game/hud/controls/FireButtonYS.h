#pragma once

#include "game/hud/controls/FireButtonBase.h"

// It glows under the finger. Once that is lifted, its icon is pale until the gun is reloaded.
class FireButtonYS : public FireButtonBase {
public:
    Ref<BaseSprite> sprIcon, sprGlow;
    Colour sprIconNormalColor, sprIconReloadingColor;

protected:
    void FireButton_Down() override { Repaint(); }
    void FireButton_Up() override { Repaint(); }
    void OnReloaded(const AboutWeapon& weapon) override;

private:
    void Repaint();
};
