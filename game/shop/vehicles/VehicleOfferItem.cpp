#include "game/shop/vehicles/VehicleOfferItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ScrollableArea.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/pages/GUIPager.h"
#include "game/shop/lots/OldPriceRenderer.h"
#include "game/shop/vehicles/VehicleShop.h"

SCENE_CLASS(VehicleOfferItem, FactoryClickableItem, sprVehicle, btnBuy, priceRenderer, oldPriceRenderer, info, sizeBg)

void VehicleOfferItem::WhenWoken() {
    btnBuy->OnClick += {this, &VehicleOfferItem::GoToShop};
}

void VehicleOfferItem::Initialize(const std::vector<std::any>& parameters) {
    VehicleInfo = std::any_cast<Shared<::VehicleInfo>>(parameters.at(0));
    UpdateElements();
}

void VehicleOfferItem::UpdateElements() {
    info->text = VehicleInfo->vehicleName;
    sprVehicle->picture = VehicleInfo->HangarShopItemSprite();

    const auto full = VehicleInfo->Price();
    priceRenderer->object.Active(full.has_value());
    oldPriceRenderer->SetActive(full.has_value());
    if (!full) return;
    priceRenderer->Price(*VehicleInfo->DiscountedPrice());
    oldPriceRenderer->OldPrice(*full);
}

Vec2 VehicleOfferItem::GetSize() {
    return sizeBg->dimensions * Vec2{sizeBg->scale.x, sizeBg->scale.y};
}

std::string VehicleOfferItem::GetUniqId() {
    return std::to_string(VehicleInfo->id);
}

void VehicleOfferItem::GoToShop() {
    if (ScrollableArea() && ScrollableArea()->IsSwipeInProgress()) return;
    GUIPager::SetActivePage(VehicleShop::PageName);
    if (VehicleShop::Instance) VehicleShop::Instance->SelectItem(VehicleInfo->id);
}
