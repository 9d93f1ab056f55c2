#include "game/hud/controls/TintedFireButton.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TintedFireButton, FireButtonBase, normalColor, normalPushedColor, reloadingColor, reloadingPushedColor, bg)
SCENE_CLASS(FireButtonPZ, TintedFireButton)
SCENE_CLASS(FireButtonQL, TintedFireButton, sprCenterFireButton)
SCENE_CLASS(FireButtonAC, TintedFireButton)
SCENE_CLASS(FireButtonOV, FireButtonAC)

void TintedFireButton::OnReloaded(const AboutWeapon& weapon) {
    FireButtonBase::OnReloaded(weapon);
    if (!fireButton->IsPressed()) SetColor(normalColor);
}
