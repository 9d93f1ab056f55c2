#include "game/vehicles/base/VehicleLayers.h"

#include "engine/objects/Layers.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/PlayerIds.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

// Friends and enemies are those of the player's own vehicle, so nothing is decided before there is one.
bool VehicleLayers::SetMembership() {
    if (!BattleController::MyVehicle()) return false;

    if (vehicle.IsMain()) {
        ownLayer = Layers::Named("Player");
    } else if (vehicle.IsBot()) {
        if (ownLayer == 0) ownLayer = GetNewBotLayer();  // 0 if all nine are taken
        if (ownLayer == 0) {
            BattleController::RemoveBot(&vehicle);
            return false;
        }
        Dispatcher::Send(EventId::NewLayerInTeamMask, BotLayer{vehicle.data->teamId, ownLayer});
    } else {
        ownLayer = Layers::Named(vehicle.IsMainsFriend() ? "Friend" : "Enemy");
    }

    if (vehicle.CritZones()) vehicle.CritZones()->tag = "CritZone";  // marks hits on the weak spot
    if (vehicle.CritZones() && vehicle.IsAvailable() && vehicle.HasCritZoneLayer()) vehicle.CritZones()->layer = Layers::Named("CritZone");
    if (GameData::IsTeamMode()) Dispatcher::Send(EventId::TeamChange);  // spare: nothing handles it
    if (!vehicle.IsMain()) vehicle.object.tag = vehicle.IsMainsFriend() ? "Friend" : "Enemy";
    return true;
}

void VehicleLayers::ResetMasks() {
    ResetEnemyLayerMask();

    // Other players' vehicles share a layer, but their shots must be able to hit each other.
    const unsigned self = Layers::Bit(ownLayer), shots = BattleController::HitMask();
    hitMask = vehicle.IsMain() || vehicle.IsBot() ? shots & ~self : shots;
    hitExceptSelfLayer = shots & ~self;
    othersLayerMask = (Layers::Mask({"Enemy", "Friend", "Player"}) | BotsCommonMask()) & ~self;
}

bool VehicleLayers::IsInParallelWorld() const {
    return vehicle.object.layer == BattleController::ParallelWorldLayer();
}

void VehicleLayers::IsInParallelWorld(bool value) {
    SetLayerForObjectAndChildrens(value ? BattleController::ParallelWorldLayer() : ownLayer);
}

// The bumper has a layer of its own: it only tells bots how wide the vehicle is.
void VehicleLayers::SetLayerForObjectAndChildrens(int newLayer) {
    vehicle.object.layer = newLayer;
    for (auto& part : vehicle.object.Below(HiddenToo)) part->layer = newLayer;
    const auto whileAlive = [&](const char* layer) {
        return vehicle.IsAvailable() ? Layers::Named(layer) : BattleController::ParallelWorldLayer();
    };
    if (vehicle.Bumper()) vehicle.Bumper()->layer = whileAlive("TankBumper");
    if (vehicle.CritZones() && vehicle.HasCritZoneLayer()) vehicle.CritZones()->layer = whileAlive("CritZone");
}

// ---- The layers of bots

int VehicleLayers::BotsCommonMask() {
    static const int botsCommonMask = Layers::Mask({"Bot1", "Bot2", "Bot3", "Bot4", "Bot5", "Bot6", "Bot7", "Bot8", "Bot9"});
    return botsCommonMask;
}

int VehicleLayers::GetNewBotLayer() {
    int taken = 0;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (vehicle) taken |= Layers::Bit(vehicle->OwnLayer());
    for (int layer = Layers::Named("Bot1"); layer <= Layers::Named("Bot9"); ++layer)
        if (!(taken & Layers::Bit(layer))) return layer;
    DT::LogError("Cannot get new bot layer (all layers are busy)");
    return 0;
}

// ---- Functions of the vehicle that only call these

int VehicleController::OwnLayer() const {
    return layers->OwnLayer();
}

unsigned VehicleController::HitMask() const {
    return layers->HitMask();
}

unsigned VehicleController::OthersLayerMask() const {
    return layers->OthersLayerMask();
}

// ---- Spare: only game/spare and tools/survey ask which vehicles this one fights

void VehicleLayers::Subscribe() {
    Dispatcher::Subscribe(EventId::NewLayerInTeamMask, &vehicle, [this](const BotLayer& bot) { OnNewLayerInTeamMask(bot); });
    Dispatcher::Subscribe(EventId::OffLayerInTeamMask, &vehicle, [this](const BotLayer& bot) { OnOffLayerInTeamMask(bot); });
}

void VehicleLayers::ResetEnemyLayerMask() {
    // Players that it may fight.
    if (vehicle.IsMain())
        enemyLayerMask = Layers::Mask({"Enemy"});
    else if (!GameData::IsTeamMode())
        enemyLayerMask = Layers::Mask({"Player", "Friend", "Enemy"});
    else
        enemyLayerMask = vehicle.IsMainsFriend() ? Layers::Mask({"Enemy"}) : Layers::Mask({"Player", "Friend"});

    // Bots that it may fight. The two teams are 0 and 1. Without teams, the mask contains the layers of all bots, even those still to come.
    enemyLayerMask |=
        GameData::IsTeamMode() ? GetBotsLayerMaskForTeam(1 - vehicle.data->teamId) : BotsCommonMask() & ~Layers::Bit(ownLayer);
}

void VehicleLayers::OnNewLayerInTeamMask(const BotLayer& bot) {
    if (GameData::IsTeamMode() && bot.teamId != vehicle.data->teamId) enemyLayerMask |= Layers::Bit(bot.layer);
}

void VehicleLayers::OnOffLayerInTeamMask(const BotLayer& bot) {
    if (GameData::IsTeamMode() && bot.teamId != vehicle.data->teamId) enemyLayerMask &= ~Layers::Bit(bot.layer);
}

int VehicleLayers::GetBotsLayerMaskForTeam(int teamId) {
    int mask = 0;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (vehicle && PlayerIds::IsBotId(id) && vehicle->OwnLayer() != 0 && vehicle->data->teamId == teamId)
            mask |= Layers::Bit(vehicle->OwnLayer());
    return mask;
}
