#include "game/battle/bonuses/MapBonus.h"

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/bonuses/BonusItem.h"

SCENE_CLASS(MapBonus, Component, appearanceEffect)

void MapBonus::Show() {
    bonusItem = object.Get<BonusItem>();
    bonusItem->SetVisible(false);
    if (appearanceEffect) shownEffect = appearanceEffect->Copy({object.Position()});
    CallEvery(0.15, &MapBonus::CheckAppearance);
}

void MapBonus::CheckAppearance() {
    if (bonusItem->info.appearanceTime > Realtime().Time()) return;
    CancelCalls(&MapBonus::CheckAppearance);
    if (shownEffect) shownEffect->Destroy();
    bonusItem->SetVisible(true);
}

void MapBonus::WhenDestroyed() {
    if (shownEffect) shownEffect->Destroy();
}
