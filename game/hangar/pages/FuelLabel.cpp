#include "game/hangar/pages/FuelLabel.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(FuelLabel, Component)

void FuelLabel::WhenWoken() {
    label = object.Get<TextMesh>();
    for (const EventId id :
         {EventId::FuelUpdated, EventId::MaxFuelUpdated, EventId::ProfileMoneyChange, EventId::ProfileInfoLoadedFromServer})
        Dispatcher::Subscribe(id, {this, &FuelLabel::Refresh});
    Refresh();
}

void FuelLabel::Refresh() {
    label->text = Format("{0} / {1}", static_cast<int>(ProfileInfo::Fuel()), ProfileInfo::MaxFuel());
}
