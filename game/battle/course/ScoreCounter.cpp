#include "game/battle/course/ScoreCounter.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(ScoreCounter, Component)

void ScoreCounter::WhenWoken() {
    FriendTeamScore = EnemyTeamScore = 0;
}

// What is published comes back at once as a change of properties, which brings the vehicle's row up to date.
void ScoreCounter::DeathInto(const Ref<VehicleController>& vehicle, int amount) {
    if (vehicle->IsMine()) vehicle->Publish(vehicle->KeyForDeaths, vehicle->statistics->deaths + amount);
}

void ScoreCounter::KillInto(const Ref<VehicleController>& vehicle, int amount) {
    if (vehicle->IsMine()) vehicle->Publish(vehicle->KeyForKills, vehicle->statistics->kills + amount);
}

void ScoreCounter::ScoreInto(const Ref<VehicleController>& attacker, int amount) {
    if (amount != 0 && BattleController::MyVehicle() && attacker->IsMine())
        attacker->Publish(attacker->KeyForScore, attacker->statistics->score + amount);
}

void ScoreCounter::RecalcTeamScore(int teamId, int scoreDelta) {
    if (!GameData::IsTeamMode() || !BattleController::MyVehicle()) return;
    (teamId == BattleController::MyPlayerTeamId() ? FriendTeamScore : EnemyTeamScore) += scoreDelta;
    Dispatcher::Send(EventId::TeamScoreChanged);
}
