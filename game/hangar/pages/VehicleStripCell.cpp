#include "game/hangar/pages/VehicleStripCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ScrollableArea.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/pages/ActivationScript.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(VehicleStripCell, Component, back, picture, lblName, lblCondition, looks, OnClick)

void VehicleStripCell::Initialize(const std::vector<std::any>& parameters) {
    vehicle = std::any_cast<Shared<VehicleInfo>>(parameters[0]);
    picture->picture = vehicle->HangarShopItemSprite();
    lblName->text = vehicle->vehicleName;
    looks->State(vehicle->id == ProfileInfo::InstalledVehicle() ? 1 : vehicle->IsPurchased() ? 0 : 2);

    const int level = vehicle->availabilityLevel;
    lblCondition->text = level > ProfileInfo::Level() ? Localizer::GetText("lblInaccessible", {std::to_string(level)})
                         : vehicle->price             ? vehicle->price->LocalizedValue()
                                                      : "";
}

Vec2 VehicleStripCell::GetSize() {
    return back->dimensions;
}

std::string VehicleStripCell::GetUniqId() {
    return std::to_string(vehicle->id);
}

void VehicleStripCell::OnClick() {
    if (!ScrollableArea() || !ScrollableArea()->IsSwipeInProgress()) GUIPager::SetActivePage("VehicleShopWindow");
}
