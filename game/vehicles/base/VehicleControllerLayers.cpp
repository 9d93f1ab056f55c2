// What the vehicle is to this client: its physics layer, and whom its shots may hit.

#include "engine/objects/Layers.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/weapons/AimingControllerNG.h"

// Others are friends or enemies of the player's own vehicle, so all wait until he has one.
void VehicleController::SetMembership() {
    if (!BattleController::MyVehicle()) return;

    if (IsMain()) {
        ownLayer = Layers::Named("Player");
    } else if (IsBot()) {
        if (ownLayer == 0) ownLayer = BotDispatcher::GetNewBotLayer();  // there are nine for all
        if (ownLayer == 0) return BotDispatcher::RemoveBot(this);
        Dispatcher::Send(EventId::NewLayerInTeamMask, BotLayer{data->teamId, ownLayer});
    } else {
        ownLayer = Layers::Named(IsMainsFriend() ? "Friend" : "Enemy");
    }

    if (CritZones()) CritZones()->tag = "CritZone";
    if (CritZones() && isAvailable && GameData::IsGame(Game::Nortage)) CritZones()->layer = Layers::Named("CritZone");
    if (GameData::IsTeamMode()) Dispatcher::Send(EventId::TeamChange);
    if (!IsMain()) object.tag = IsMainsFriend() ? "Friend" : "Enemy";

    CallAfter(0, &VehicleController::ResetMasks);  // when all the others have their layers, too
}

void VehicleController::ResetMasks() {
    // Players whom it may fight.
    if (IsMain())
        enemyLayerMask = Layers::Mask({"Enemy"});
    else if (!GameData::IsTeamMode())
        enemyLayerMask = Layers::Mask({"Player", "Friend", "Enemy"});
    else
        enemyLayerMask = IsMainsFriend() ? Layers::Mask({"Enemy"}) : Layers::Mask({"Player", "Friend"});

    // Bots likewise. There are two teams, 0 and 1. Without teams these are the layers of all bots, also of those to come.
    const unsigned self = Layers::Bit(ownLayer), bots = BotDispatcher::BotsCommonMask();
    enemyLayerMask |= GameData::IsTeamMode() ? BotDispatcher::GetBotsLayerMaskForTeam(1 - data->teamId) : bots & ~self;

    // Other players' vehicles share a layer, and their shots must hit each other.
    const unsigned shots = BattleController::HitMask();
    hitMask = IsMain() || IsBot() ? shots & ~self : shots;
    HitExceptSelfLayer = shots & ~self;
    othersLayerMask = (Layers::Mask({"Enemy", "Friend", "Player"}) | bots) & ~self;

    // Planes and helicopters find their targets without one.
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

// The bumper only shows how wide the vehicle is to those who drive around it.
void VehicleController::SetLayerForObjectAndChildrens(int newLayer) {
    object.layer = newLayer;
    for (auto& part : object.Below(HiddenToo)) part->layer = newLayer;
    const auto whileAlive = [&](const char* layer) { return isAvailable ? Layers::Named(layer) : BattleController::ParallelWorldLayer(); };
    if (Bumper()) Bumper()->layer = whileAlive("TankBumper");
    if (CritZones() && GameData::IsGame(Game::Nortage)) CritZones()->layer = whileAlive("CritZone");
}
