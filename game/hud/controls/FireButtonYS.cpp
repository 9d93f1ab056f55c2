#include "game/hud/controls/FireButtonYS.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(FireButtonYS, FireButtonBase, sprIcon, sprGlow, sprIconNormalColor, sprIconReloadingColor)

void FireButtonYS::OnReloaded(EventId id, EventInfo* info) {
    FireButtonBase::OnReloaded(id, info);
    Repaint();
}

void FireButtonYS::Repaint() {
    sprGlow->object.Active(fireButton->IsPressed());
    sprIcon->colour = IsReloading() ? sprIconReloadingColor : sprIconNormalColor;
}
