#include "game/shop/vehicles/VehicleShopItemCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/options/GameDataEditions.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/startup/WaitingIndicatorBase.h"

SCENE_CLASS(VehicleShopItemCell, ShopItemCell, lockScript, sprImage, sprLockedImage, icoVipObject, lblLockedUntilLevel, saleSticker,
            descriptionLabels, sprDoubleExp, icoOwned, comingSoonActivationScript, objectsForTankGroups, vehicleTypeSprites,
            useColoringForVehicleTypeIcons, colorsForGroups, waitingIndicator)

void VehicleShopItemCell::Init(const Shared<EntityData>& entry, const Ref<ScrollableArea>& strip) {
    ShopItemCell::Init(entry, strip);
    RotateWaitingIndicator(false);
}

void VehicleShopItemCell::RotateWaitingIndicator(bool on) {
    if (waitingIndicator) waitingIndicator->SetActive(on);
}

void VehicleShopItemCell::UpdateElements() {
    const auto vehicle = Info();
    if (!vehicle || !object.Shown()) return;

    if (!vehicle->Description().empty())
        for (const auto& label : descriptionLabels) label->text = vehicle->Description();
    if (sprImage && !vehicle->isComingSoon) sprImage->picture = vehicle->HangarShopItemSprite();
    if (sprLockedImage) sprLockedImage->picture = vehicle->HangarShopItemSprite();

    const bool isLocked = vehicle->LockCondition();
    lockScript->Activated(!isLocked);
    if (isLocked && lblLockedUntilLevel) lblLockedUntilLevel->text = std::to_string(vehicle->availabilityLevel);
    if (comingSoonActivationScript) comingSoonActivationScript->Activated(vehicle->isComingSoon);

    if (icoVipObject) icoVipObject->Active(vehicle->isVip);
    if (icoOwned) icoOwned->Active(vehicle->IsPurchased());
    ShowDoubleExp();
    ShowTypeAndGroup(*vehicle);
    ShowSale(*vehicle);
}

void VehicleShopItemCell::ShowDoubleExp() {
    if (sprDoubleExp) sprDoubleExp->Active(std::ranges::count(ProfileInfo::doubleExpVehicles, Info()->id) > 0);
}

void VehicleShopItemCell::ShowTypeAndGroup(const VehicleInfo& vehicle) {
    const auto group = static_cast<size_t>(vehicle.vehicleGroup - 1);
    for (const auto& icon : vehicleTypeSprites) {
        icon->picture = "vehicleTypeIcon_" + Lowered(ToString(vehicle.tankType));
        if (useColoringForVehicleTypeIcons && group < colorsForGroups.size()) icon->colour = colorsForGroups[group];
    }
    for (size_t i = 0; i < objectsForTankGroups.size(); ++i)
        if (objectsForTankGroups[i]) objectsForTankGroups[i]->Active(i == group);
}

void VehicleShopItemCell::ShowSale(VehicleInfo& vehicle) {
    if (!saleSticker) return;
    const bool isOnSale = vehicle.HasActiveDiscount();
    saleSticker->SetActive(isOnSale && !vehicle.IsPurchased() && vehicle.id != GameDataEditions::CurGameFreeVehicleId());
    if (isOnSale) saleSticker->SetTextWithFormatString({std::to_string(vehicle.DiscountVal())});
}
