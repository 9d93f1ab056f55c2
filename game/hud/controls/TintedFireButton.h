#pragma once

#include "game/hud/controls/FireButtonBase.h"

// A fire button whose colour shows whether it is pressed and whether the weapon is reloading.
class TintedFireButton : public FireButtonBase {
public:
    Colour normalColor, normalPushedColor, reloadingColor, reloadingPushedColor;
    Ref<BaseSprite> bg;  // spare: nothing reads it

protected:
    void FireButton_Down() override { SetColor(IsReloading() ? reloadingPushedColor : normalPushedColor); }
    void FireButton_Up() override { SetColor(IsReloading() ? reloadingColor : normalColor); }
    void OnReloaded(const AboutWeapon& weapon) override;
    virtual void SetColor(Colour colour) { sprFireButton->colour = colour; }
};

class FireButtonPZ : public TintedFireButton {};

// Made of two pictures that change colour together.
class FireButtonQL : public TintedFireButton {
public:
    Ref<BaseSprite> sprCenterFireButton;

protected:
    void SetColor(Colour colour) override { sprFireButton->colour = sprCenterFireButton->colour = colour; }
};

// The button for cars and spaceships, which has the same colour for every press.
class FireButtonAC : public TintedFireButton {
protected:
    void FireButton_Down() override { SetColor(reloadingPushedColor); }
};

class FireButtonOV : public FireButtonAC {};
