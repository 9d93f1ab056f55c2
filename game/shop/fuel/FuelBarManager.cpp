#include "game/shop/fuel/FuelBarManager.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TiledSprite.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/bank/VIPBankTab.h"

SCENE_CLASS(FuelBarManager, Component, commonFuelCan, vipFuelCan, emptyFuelCan, fuelCanHeight, fuelCanWidth, vipFuelCanEnabledColor,
            vipFuelCanDisabledColor)

void FuelBarManager::WhenWoken() {
    if (!commonFuelCan || !vipFuelCan || !emptyFuelCan) return DT::LogError("Some of fuel cans was not set");
    vipFuelCanSprite = vipFuelCan->Get<TiledSprite>();
    commonFuelCanSprite = commonFuelCan->Get<TiledSprite>();
    emptyFuelCanSprite = emptyFuelCan->Get<TiledSprite>();

    // A profile from the game server may bring the vehicle whose owners have room for the two extra cans, like VIPs.
    Dispatcher::Subscribe({EventId::FuelUpdated, EventId::MaxFuelUpdated, EventId::ProfileInfoLoadedFromServer}, this,
                          &FuelBarManager::UpdateFuelCans);
}

std::vector<Ref<BaseSprite>> FuelBarManager::GetFuelBonusBars() const {
    return {vipFuelCan->Get<BaseSprite>()};
}

void FuelBarManager::UpdateFuelCans() try {
    if (!object.Shown()) return;
    Draw(int(ProfileInfo::Fuel()), ProfileInfo::HasRoomForExtraCans());
} catch (const std::exception& error) {
    DT::LogError("Error while updating fuel cans! {0}", error.what());
}

void FuelBarManager::Draw(int fuel, bool hasVipCans) {
    constexpr int common = GameData::STANDART_FUEL_CAN_AMOUNT, extra = GameData::EXTRA_FUEL_CAN_AMOUNT;

    // Players without the VIP cans see them dimmed. While VIPBankTab is open, it makes these cans blink, so they aren't redrawn here.
    if (hasVipCans || !VIPBankTab::IsOnScreen) {
        DrawRow(vipFuelCanSprite, hasVipCans ? std::clamp(fuel - common, 0, extra) : extra);
        ShadeVipRow(hasVipCans);
    }
    DrawRow(commonFuelCanSprite, std::clamp(fuel, 0, common));
    DrawRow(emptyFuelCanSprite, ProfileInfo::MaxFuel());
}

void FuelBarManager::DrawRow(const Ref<TiledSprite>& row, int cans) const {
    row->dimensions = {fuelCanWidth * float(cans), fuelCanHeight};
}

void FuelBarManager::ShadeVipRow(bool isOwned) const {
    vipFuelCanSprite->colour = isOwned ? vipFuelCanEnabledColor : vipFuelCanDisabledColor;
}
