#include "game/hangar/armory/VehicleCard.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/hangar/armory/UserVehicle.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"

SCENE_RECORD(VehicleCard::Row, parameter, bar, value, factor, textKey)
SCENE_CLASS(VehicleCard, Component, lblType, typeIcon, rows)

void VehicleCard::WhenWoken() {
    for (const EventId id : {EventId::AfterHangarInit, EventId::OnLanguageChange, EventId::VehicleSelected,
                             EventId::VehiclesUpgradesReceived, EventId::ProfileInfoLoadedFromServer})
        Dispatcher::Subscribe(id, {this, &VehicleCard::Refresh}, 4);  // after those who change what it shows
}

void VehicleCard::Refresh() {
    const auto vehicle = ProfileInfo::InstalledVehicleInfo();
    if (!vehicle) return;
    const std::string type = ToString(vehicle->tankType);
    lblType->text = Localizer::GetText("lblTankType_" + type);
    typeIcon->picture = "vehicleTypeIcon_" + Lowered(type);
    for (const Row& row : rows) Fill(row);
}

void VehicleCard::Fill(const Row& row) {
    const UserVehicle installed(ProfileInfo::InstalledVehicle(), ProfileInfo::InstalledVehicleUpgrades());
    const float value = installed.GetRealParameters(false, false, false)[row.parameter];
    float best = value;
    for (const auto& one : GameData::vehiclesSortedByPosition) best = std::max(best, one->baseParams[row.parameter]);

    row.bar->Percentage(best > 0 ? value / best : 0);
    const std::string number = MiscTools::GetCultureSpecificFormatOfNumber(std::lround(value * row.factor));
    row.value->text = row.textKey.empty() ? number : Localizer::GetText(row.textKey, {number});
}
