#include "game/shop/fuel/FuelBarOfCans.h"

#include "engine/sprites/BaseSprite.h"
#include "game/foundation/tools/Format.h"
#include "game/options/GameDataEditions.h"

void FuelBarOfCans::WhenWoken() {
    if (emptyFuelCan) {
        fuelBars = {emptyFuelCan->Get<BaseSprite>()};
        for (int i = 1; i < GameData::MAX_GAME_FUEL_AMOUNT; ++i) {
            const auto can = emptyFuelCan->Copy(emptyFuelCan->Parent());
            can->name = Format("Can_{0:00}", i);
            Place(can->pose, i);
            fuelBars.push_back(can->Get<BaseSprite>());
        }
        ExtraFuelBars.assign(fuelBars.end() - GameData::EXTRA_FUEL_CAN_AMOUNT, fuelBars.end());
    }
    FuelBarManager::WhenWoken();
}
