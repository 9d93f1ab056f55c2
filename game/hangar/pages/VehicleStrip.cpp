#include "game/hangar/pages/VehicleStrip.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/gui/lists/Factory.h"
#include "game/hangar/armory/VehicleInfo.h"

SCENE_CLASS(VehicleStrip, Component, factory)

void VehicleStrip::WhenWoken() {
    for (const EventId id : {EventId::AfterHangarInit, EventId::OnLanguageChange, EventId::VehicleSelected,
                             EventId::VehiclesUpgradesReceived, EventId::PlayerLevelChanged})
        Dispatcher::Subscribe(id, {this, &VehicleStrip::Refresh}, 4);  // after those who change what it shows
}

void VehicleStrip::Refresh() {
    factory->CreateAll(GameData::vehiclesSortedByPosition, {}, false);
}
