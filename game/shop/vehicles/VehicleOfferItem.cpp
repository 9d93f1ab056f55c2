#include "game/shop/vehicles/VehicleOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/pages/GUIPager.h"
#include "game/shop/vehicles/VehicleShop.h"

SCENE_CLASS(VehicleOfferItem, ShopOfferItem, sprVehicle)

void VehicleOfferItem::Initialize(const std::vector<std::any>& parameters) {
    VehicleInfo = std::any_cast<Shared<::VehicleInfo>>(parameters.at(0));
    UpdateElements();
}

void VehicleOfferItem::UpdateElements() {
    info->text = VehicleInfo->vehicleName;
    sprVehicle->picture = VehicleInfo->HangarShopItemSprite();
    ShowPrices(*VehicleInfo);
}

std::string VehicleOfferItem::GetUniqId() const {
    return std::to_string(VehicleInfo->id);
}

void VehicleOfferItem::GoToShop() {
    GUIPager::SetActivePage(VehicleShop::PageName);
    if (VehicleShop::Instance) VehicleShop::Instance->SelectItem(VehicleInfo->id);
}
