#pragma once

#include "game/hud/controls/FireButtonBase.h"

// Glows while it is pressed. After a shot, its icon turns pale on release and stays so until the gun has reloaded.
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
