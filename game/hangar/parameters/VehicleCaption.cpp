#include "game/hangar/parameters/VehicleCaption.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/vehicles/VehicleShop.h"

SCENE_CLASS(VehicleCaption, Component, lblName, lblType, typeIcon)

void VehicleCaption::WhenWoken() {
    Dispatcher::Subscribe(EventId::VehicleSelected, this, &VehicleCaption::Refresh);
}

void VehicleCaption::Refresh() {
    const auto vehicle = VehicleShop::VehicleInViewInfo();
    if (!vehicle) return;
    const std::string type = ToString(vehicle->tankType);
    lblName->text = vehicle->vehicleName;
    lblType->text = Localizer::GetText("lblTypeAndGroup", {Localizer::GetText("lblTankType_" + type), TextOf(vehicle->vehicleGroup)});
    typeIcon->picture = "vehicleTypeIcon_" + Lowered(type);
}
