#include "game/hangar/inventory/HangarSuperWeaponItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(HangarSuperWeaponItem, HangarConsumableItem, lblBuy, lblDuration)

void HangarSuperWeaponItem::WhenWoken() {
    HangarConsumableItem::WhenWoken();
    Dispatcher::Subscribe(EventId::TimerTick, this, &HangarSuperWeaponItem::OnTimerTick);
}

void HangarSuperWeaponItem::ShowStock(const ConsumableInfo& info) {
    lblBuy->text = Format("{0} ({1})", Localizer::GetText("lblBuy"), Clock::GetRentString(info.lifetime));
    UpdateTimer();
}

void HangarSuperWeaponItem::UpdateTimer() {
    if (!IsAlive()) {  // not rented, or expired
        lblDuration->text = "";
        return;
    }
    const double remaining = ProfileInfo::consumableInventory.at(ConsumableId).deathTime - GameData::CurrentTimeStamp();
    lblDuration->text = Clock::GetTimerString(std::llround(remaining), Clock::WithoutZeros);
}

void HangarSuperWeaponItem::OnTimerTick() {
    if (object.Shown()) UpdateTimer();
}
