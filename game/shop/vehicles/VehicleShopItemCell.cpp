#include "game/shop/vehicles/VehicleShopItemCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/lots/SaleSticker.h"

SCENE_CLASS(VehicleShopItemCell, PicturedCell, sprDoubleExp, comingSoonActivationScript, objectsForTankGroups, vehicleTypeSprites,
            useColoringForVehicleTypeIcons, colorsForGroups)

void VehicleShopItemCell::UpdateElements() {
    const auto vehicle = Info();
    if (!vehicle || !object.Shown()) return;

    // A vehicle that is coming soon shows its own picture only while it is locked.
    if (sprImage && !vehicle->isComingSoon) sprImage->picture = vehicle->HangarShopItemSprite();
    if (sprLockedImage) sprLockedImage->picture = vehicle->HangarShopItemSprite();
    if (comingSoonActivationScript) comingSoonActivationScript->Activated(vehicle->isComingSoon);

    ShowTerms(*vehicle, vehicle->IsPurchased());
    if (saleSticker && vehicle->id == GameData::CurGameFreeVehicleId()) saleSticker->SetActive(false);  // it is never sold
    ShowDoubleExp();
    ShowTypeAndGroup(*vehicle);
}

void VehicleShopItemCell::ShowDoubleExp() {
    if (sprDoubleExp) sprDoubleExp->Active(std::ranges::count(ProfileInfo::doubleExpVehicles, Info()->id) > 0);
}

void VehicleShopItemCell::ShowTypeAndGroup(const VehicleInfo& vehicle) {
    const auto group = size_t(vehicle.vehicleGroup - 1);
    for (const auto& icon : vehicleTypeSprites) {
        icon->picture = "vehicleTypeIcon_" + Lowered(ToString(vehicle.tankType));
        if (useColoringForVehicleTypeIcons && group < colorsForGroups.size()) icon->colour = colorsForGroups[group];
    }
    for (size_t i = 0; i < objectsForTankGroups.size(); ++i)
        if (objectsForTankGroups[i]) objectsForTankGroups[i]->Active(i == group);
}
