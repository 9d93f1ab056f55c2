// The vehicle's physics layer on this device, and what its shots may hit.

#include "engine/objects/Layers.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/weapons/AimingControllerNG.h"

// Friends and enemies are those of the player's own vehicle, so nothing is decided before there is one.
void VehicleController::SetMembership() {
    if (!BattleController::MyVehicle()) return;

    if (IsMain()) {
        ownLayer = Layers::Named("Player");
    } else if (IsBot()) {
        if (ownLayer == 0) ownLayer = BotDispatcher::GetNewBotLayer();  // there are only nine
        if (ownLayer == 0) return BotDispatcher::RemoveBot(this);
        Dispatcher::Send(EventId::NewLayerInTeamMask, BotLayer{data->teamId, ownLayer});
    } else {
        ownLayer = Layers::Named(IsMainsFriend() ? "Friend" : "Enemy");
    }

    if (CritZones()) CritZones()->tag = "CritZone";
    if (CritZones() && isAvailable && GameData::IsGame(Game::Nortage)) CritZones()->layer = Layers::Named("CritZone");
    if (GameData::IsTeamMode()) Dispatcher::Send(EventId::TeamChange);
    if (!IsMain()) object.tag = IsMainsFriend() ? "Friend" : "Enemy";

    CallAfter(0, &VehicleController::ResetMasks);  // once all the others have their layers
}

void VehicleController::ResetMasks() {
    // Players that it may fight.
    if (IsMain())
        enemyLayerMask = Layers::Mask({"Enemy"});
    else if (!GameData::IsTeamMode())
        enemyLayerMask = Layers::Mask({"Player", "Friend", "Enemy"});
    else
        enemyLayerMask = IsMainsFriend() ? Layers::Mask({"Enemy"}) : Layers::Mask({"Player", "Friend"});

    // Bots that it may fight. The two teams are 0 and 1. Without teams, the mask contains the layers of all bots, even those still to come.
    const unsigned self = Layers::Bit(ownLayer), bots = BotDispatcher::BotsCommonMask();
    enemyLayerMask |= GameData::IsTeamMode() ? BotDispatcher::GetBotsLayerMaskForTeam(1 - data->teamId) : bots & ~self;

    // Other players' vehicles share a layer, but their shots must be able to hit each other.
    const unsigned shots = BattleController::HitMask();
    hitMask = IsMain() || IsBot() ? shots & ~self : shots;
    HitExceptSelfLayer = shots & ~self;
    othersLayerMask = (Layers::Mask({"Enemy", "Friend", "Player"}) | bots) & ~self;

    // Planes and helicopters aim in their own way.
    if (GameData::IsGame(Game::Nortage))
        aimingController = std::make_unique<AimingControllerNG>(this);
    else if (!GameData::IsGame(Game::Morkane | Game::Halvren | Game::Kestrane))
        aimingController = std::make_unique<AimingController>(this);
}

void VehicleController::OnNewLayerInTeamMask(const BotLayer& bot) {
    if (GameData::IsTeamMode() && bot.teamId != data->teamId) enemyLayerMask |= Layers::Bit(bot.layer);
}

void VehicleController::OnOffLayerInTeamMask(const BotLayer& bot) {
    if (GameData::IsTeamMode() && bot.teamId != data->teamId) enemyLayerMask &= ~Layers::Bit(bot.layer);
}

bool VehicleController::IsInParallelWorld() const {
    return object.layer == BattleController::ParallelWorldLayer();
}

void VehicleController::IsInParallelWorld(bool value) {
    SetLayerForObjectAndChildrens(value ? BattleController::ParallelWorldLayer() : ownLayer);
}

// The bumper has a layer of its own: it only tells bots how wide the vehicle is.
void VehicleController::SetLayerForObjectAndChildrens(int newLayer) {
    object.layer = newLayer;
    for (auto& part : object.Below(HiddenToo)) part->layer = newLayer;
    const auto whileAlive = [&](const char* layer) { return isAvailable ? Layers::Named(layer) : BattleController::ParallelWorldLayer(); };
    if (Bumper()) Bumper()->layer = whileAlive("TankBumper");
    if (CritZones() && GameData::IsGame(Game::Nortage)) CritZones()->layer = whileAlive("CritZone");
}
