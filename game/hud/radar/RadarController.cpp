#include "game/hud/radar/RadarController.h"

#include <cassert>

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/hud/radar/MainEnemy.h"
#include "game/hud/radar/RadarPoint.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(RadarController, Component, sprRadarScreen, radarPointTemplate, maxVisibleDistance, minVisibleDistance, minHeightDelta,
            maxHeightDelta)

void RadarController::WhenWoken() {
    if (instance) {
        DT::LogError(Ref(&object), "There is more than one RadarController on the scene. Disabling.");
        return object.Active(false);
    }
    assert(maxVisibleDistance > 0);
    instance = this;
    FlightController::radarRange = maxVisibleDistance;
    MaxPointDistance = sprRadarScreen->Area().width / 2;
    DisplayRatio = MaxPointDistance / maxVisibleDistance;

    using enum EventId;
    Dispatcher::Subscribe(TankJoinedBattle, this, &RadarController::OnTankJoinedBattle);
    // The player's vehicle joins before the battle knows the player's id, so it gets a dot like any other.
    Dispatcher::Subscribe(MainTankAppeared, this, [this] { RemovePoint(BattleController::MyPlayerId()); });
    Dispatcher::Subscribe(TankLeftTheGame, this, &RadarController::OnTankLeftTheGame);
    Dispatcher::Subscribe(TankAvailabilityChanged, this, &RadarController::OnTankAvailabilityChanged);
    // Marks the enemy that last exchanged missiles with the player.
    Dispatcher::Subscribe(SecondaryWeaponUsed, this, [this](const SecondaryShot& shot) { MainEnemy::Choose(radarPoints, shot); });
    if (radarPointTemplate->chatMessageWrapper) Dispatcher::Subscribe(BattleChatCommand, this, &RadarController::OnBattleChatCommand);
}

Ref<RadarPoint> RadarController::GetItem(int playerId) const {
    return CollectionExtensions::GetValueOrDefault(radarPoints, playerId);
}

void RadarController::RemovePoint(int playerId) {
    if (const auto gone = radarPoints.extract(playerId)) gone.mapped()->object.Destroy();
}

void RadarController::OnTankJoinedBattle(int playerId) {
    if (playerId == BattleController::MyPlayerId()) return;
    RemovePoint(playerId);  // after a reconnection, players join again with a new vehicle
    const auto point = radarPoints[playerId] = radarPointTemplate->object.Copy(&sprRadarScreen->object)->Get<RadarPoint>();
    point->object.pose.position = {};
    point->Target(BattleController::Vehicle(playerId));
}

void RadarController::OnTankLeftTheGame(int playerId) {
    RemovePoint(playerId);
}

void RadarController::OnTankAvailabilityChanged(const AvailabilityChange& change) {
    if (const auto point = GetItem(change.playerId)) point->object.Active(change.isAvailable);
}

void RadarController::OnBattleChatCommand(const ChatCall& call) {
    const auto point = GetItem(call.playerId);
    if (point && point->object.Shown())
        point->SetupChatMessage({call.playerId, static_cast<BattleChatCommands::Id>(call.id), Now::realTime});
}
