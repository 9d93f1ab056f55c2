#include "game/battle/course/ScoreCounter.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(ScoreCounter, Component)

// By profile, since who comes back after a drop has a new number and a new row, with his old score in it.
static std::map<int, int> countedScores;

void ScoreCounter::WhenWoken() {
    FriendTeamScore = EnemyTeamScore = 0;
    countedScores.clear();
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &ScoreCounter::OnMainTankAppeared});
}

// Until now the player had no team to count for.
void ScoreCounter::OnMainTankAppeared() {
    for (const auto& [id, row] : BattleController::GameStat()) CountForTeam(*row);
}

int ScoreCounter::Bounded(int figure) {
    return std::clamp(figure, 0, 9'999'999);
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

void ScoreCounter::CountForTeam(const PlayerStat& row) {
    if (!BattleController::MyVehicle()) return;
    const int counted = std::exchange(countedScores[row.profileId > 0 ? row.profileId : -row.playerId], row.score);
    RecalcTeamScore(row.teamId, row.score >= counted ? row.score - counted : row.score);  // less: he has begun anew
}

void ScoreCounter::RecalcTeamScore(int teamId, int scoreDelta) {
    if (!GameData::IsTeamMode() || !BattleController::MyVehicle()) return;
    int& total = teamId == BattleController::MyPlayerTeamId() ? FriendTeamScore : EnemyTeamScore;
    total = Bounded(total + scoreDelta);
    Dispatcher::Send(EventId::TeamScoreChanged);
}
