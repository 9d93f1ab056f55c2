#include "game/hangar/VehicleStrip.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/Dispatcher.h"
#include "game/foundation/GameData.h"
#include "game/gui/Factory.h"
#include "game/hangar/VehicleInfo.h"

SCENE_CLASS(VehicleStrip, Component, factory)

void VehicleStrip::WhenWoken() {
    for (const EventId id : {EventId::AfterHangarInit, EventId::OnLanguageChange, EventId::VehicleSelected,
                             EventId::VehiclesUpgradesReceived, EventId::PlayerLevelChanged})
        Dispatcher::Subscribe(id, {this, &VehicleStrip::Refresh}, 4);  // after those who change what it shows
}

void VehicleStrip::Refresh() {
    factory->CreateAll(GameData::vehiclesSortedByPosition, {}, false);
}
