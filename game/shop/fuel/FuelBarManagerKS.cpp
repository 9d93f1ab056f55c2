#include "game/shop/fuel/FuelBarManagerKS.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/options/GameDataEditions.h"

SCENE_CLASS(FuelBarManagerKS, FuelBarManager, angle, lblCurFuel, lblCurFuelFormatString)

void FuelBarManagerKS::Place(Pose& can, int index) const {
    can.position = {};  // each can's picture is as large as the whole dial, with the can at its edge
    can.rotation = Quat::Euler(0, 0, angle * float(index));
}

void FuelBarManagerKS::Draw(int fuel, bool) {
    lblCurFuel->text = Format(lblCurFuelFormatString, fuel, GameData::MAX_GAME_FUEL_AMOUNT);
    for (int i = 0; i < std::ssize(fuelBars); ++i) fuelBars[i]->colour.a = i < fuel ? 1 : 0;
}
