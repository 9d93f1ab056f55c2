#include "game/gui/labels/MoneyIcon.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(MoneyIcon, Component, goGoldIcon, goSilverIcon, isGold)

void MoneyIcon::IsGold(bool gold) {
    if (std::exchange(isGold, gold) != gold) SetState();
}

void MoneyIcon::SetState() {
    if (goGoldIcon) goGoldIcon->Active(isGold);
    if (goSilverIcon) goSilverIcon->Active(!isGold);
}
