#include "game/hangar/VehicleStripCell.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ScrollableArea.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/GUIPager.h"
#include "game/server/Localizer.h"
#include "game/server/ProfileOperations.h"

SCENE_CLASS(VehicleStripCell, Component, back, picture, lblName, lblCondition, OnClick)

static constexpr Colour fresh{1, 1, 1, 1}, faded{0.45f, 0.45f, 0.45f, 1};

void VehicleStripCell::Initialize(const std::vector<std::any>& parameters) {
    vehicle = std::any_cast<Shared<VehicleInfo>>(parameters[0]);
    const bool isOwned = vehicle->IsPurchased();
    back->picture = vehicle->id == ProfileInfo::InstalledVehicle() ? "cellSelected" : "cell";
    picture->picture = vehicle->HangarShopItemSprite();
    picture->colour = isOwned ? fresh : faded;
    lblName->text = vehicle->vehicleName;
    lblName->colour = picture->colour;

    const int level = vehicle->availabilityLevel;
    lblCondition->object.Active(!isOwned);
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
