#include "game/hud/controls/FireButtonYS.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(FireButtonYS, FireButtonBase, sprIcon, sprGlow, sprIconNormalColor, sprIconReloadingColor)

void FireButtonYS::OnReloaded(const AboutWeapon& weapon) {
    FireButtonBase::OnReloaded(weapon);
    Repaint();
}

void FireButtonYS::Repaint() {
    sprGlow->object.Active(fireButton->IsPressed());
    sprIcon->colour = IsReloading() ? sprIconReloadingColor : sprIconNormalColor;
}
