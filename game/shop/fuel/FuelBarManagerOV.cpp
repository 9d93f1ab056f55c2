#include "game/shop/fuel/FuelBarManagerOV.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/options/GameDataEditions.h"

SCENE_CLASS(FuelBarManagerOV, FuelBarManager, spaceBetweenCans, emptyCanSpriteName, filledCanSpriteName, disabledCanSpriteName)

void FuelBarManagerOV::Place(Pose& can, int index) const {
    can.position.x += (fuelCanWidth + spaceBetweenCans) * float(index);
}

void FuelBarManagerOV::Draw(int fuel, bool hasVipCans) {
    for (int i = 0; i < std::ssize(fuelBars); ++i) {
        const bool isAvailable = hasVipCans || i < GameData::STANDART_FUEL_CAN_AMOUNT;
        fuelBars[i]->picture = !isAvailable ? disabledCanSpriteName : i < fuel ? filledCanSpriteName : emptyCanSpriteName;
    }
}
