#include "game/hangar/stage/Modules.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Modules, Component, animation, outlineAlpha)

void Modules::WhenWoken() {
    vehicleController = object.GetAbove<VehicleController>();
    for (const auto& part : object.Below(HiddenToo))
        if (auto piece = Module::Parse(part)) modules.push_back(*piece);

    // In battle, VehicleSelected doesn't concern this model: it is sent when a profile arrives, for the player's installed vehicle.
    if (vehicleController) return Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &Modules::OnTankJoinedBattle);
    GUIPager::OnPageChange += {this, &Modules::OnPageChange};
    Dispatcher::Subscribe(EventId::HangarVehicleGeometryLoaded, this, &Modules::ShowModules);
    Dispatcher::Subscribe(EventId::VehicleSelected, this, &Modules::ShowModules);
    Dispatcher::Subscribe(EventId::ModuleReceived, this, &Modules::OnModuleReceived);
}

void Modules::ShowModules(int vehicleId) {
    shownVehicle = vehicleId;
    for (Module& piece : modules) piece.SetActive(piece.CheckOwnship(vehicleId));
}

// This device knows only its own player's levels.
void Modules::OnTankJoinedBattle(int playerId) {
    if (vehicleController->IsMain() && playerId == vehicleController->OwnerId()) ShowModules(vehicleController->id);
}

void Modules::OnPageChange(std::string, std::string page) {
    if (!ProfileInfo::InstalledVehicleInfo()) return;
    if (page == "Armory") {
        if (animation) animation->Play();
        return;
    }
    for (Module& piece : modules) piece.SetOutline(false);
    if (animation) animation->Stop();
    ShowModules(ProfileInfo::InstalledVehicle());
}

void Modules::OnModuleReceived(const ReceivedModule& received) {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    if (!upgrades) return;
    const auto [vehicleId, type] = received;
    if (vehicleId != ProfileInfo::InstalledVehicle() || vehicleId != shownVehicle) return;  // a shop may show another vehicle

    // If two neighbouring pieces appear at the same level, only the first glows.
    bool mayGlow = true;
    for (Module& piece : modules) {
        const bool glows = mayGlow && piece.type == type && piece.Level(vehicleId) == upgrades->GetModuleLevel(type);
        piece.SetActive(piece.CheckOwnship(vehicleId));
        piece.SetOutline(glows);
        mayGlow = !glows;
    }
}

void Modules::EachFrame() {
    if (!animation || !animation->IsPlaying()) return;
    for (Module& piece : modules) piece.SetOutlineAlpha(outlineAlpha);
}
