#include "game/battle/bonuses/GoldRush.h"

#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/hud/markers/TankIndicators.h"
#include "game/hud/panels/TopPanelValues.h"

namespace GoldRush {
namespace {
bool activated = false;
int currentStake = 0, leader = 0;
bool awardPermission = false;

void ShowWhetherMine() {
    TopPanelValues::SwitchGoldRush(leader == BattleController::MyPlayerId() && awardPermission);
}

void OnPlayerStakes(EventId, EventInfo* info) {
    if (!Realtime().IsMaster() || BattleController::allVehicles.size() < 2) return;
    NetValue::Table changed;
    if (currentStake == 0) {
        leader = FindLeader(BattleController::GameStat());
        changed = {{"goldLeader", leader}, {"awardPermission", false}};
    }
    const int stake = std::clamp(info->As<EventInfo_I>()->int1, 0, MAX_AWARD);  // nobody takes gold out
    currentStake = std::min(currentStake + stake, MAX_AWARD);
    changed["stake"] = currentStake;
    Realtime().SetRoomProperties(changed);
}

void OnVehicleOutOfTime(EventId, EventInfo* info) {
    const int playerId = info->As<EventInfo_I>()->int1;
    if (currentStake == 0 || playerId != leader) return;
    if (playerId == BattleController::MyPlayerId() && awardPermission) {
        Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(currentStake));
        Realtime().SetRoomProperties({{"stake", 0}});
    } else if (const auto vehicle = BattleController::Vehicle(leader)) {  // another who may keep it has emptied it by now
        BonusDispatcher::GenerateKillBonus(vehicle, {});
    }
}

// The room tells only of changes, and the pot may have been filled before the player came.
void OnMainTankAppeared(EventId, EventInfo*) {
    if (const Room* room = Realtime().CurrentRoom()) RoomPropertiesChanged(room->properties, Realtime().MasterNumber());
}

// Besides the master, the leader may empty the pot, and who picks it up may name himself.
bool MayWrite(int sender, const std::string& key, const NetValue& value) {
    if (key == "awardPermission") return value.Is<bool>() && sender == Realtime().MasterNumber();
    if (!value.Is<int>()) return false;
    if (sender == Realtime().MasterNumber()) return true;
    return key == "stake" ? sender == leader && value.As<int>() == 0 : leader == 0 && value.As<int>() == sender;
}

// The room has kept it all the same, and who joins later would believe it. A permission is set anew with each leader.
void Refuse(int sender, const std::string& key) {
    DT::LogWarning("Player {0} may not set {1} to that", sender, key);
    if (Realtime().IsMaster() && key != "awardPermission") Realtime().SetRoomProperties({{key, key == "stake" ? currentStake : leader}});
}
}

void ActivateForBattle() {
    Disactivate();
    activated = true;
    Dispatcher::Subscribe(EventId::GoldRushPlayerStakes, &OnPlayerStakes);
    Dispatcher::Subscribe(EventId::TankOutOfTime, &OnVehicleOutOfTime);
    Dispatcher::Subscribe(EventId::MainTankAppeared, &OnMainTankAppeared);
}

void Disactivate() {
    activated = awardPermission = false;
    currentStake = leader = 0;
    Dispatcher::Unsubscribe(EventId::GoldRushPlayerStakes, &OnPlayerStakes);
    Dispatcher::Unsubscribe(EventId::TankOutOfTime, &OnVehicleOutOfTime);
    Dispatcher::Unsubscribe(EventId::MainTankAppeared, &OnMainTankAppeared);
}

void RoomPropertiesChanged(const NetValue::Table& changed, int sender) {
    for (const auto& [key, value] : changed) {
        if (key != "stake" && key != "goldLeader" && key != "awardPermission") continue;
        if (!MayWrite(sender, key, value))
            Refuse(sender, key);
        else if (key == "stake")
            TotalStake(value.As<int>());
        else if (key == "goldLeader")
            Leader(value.As<int>());
        else
            AwardPermission(value.As<bool>());
    }
}

void PlayerStake(int stake) {
    if (activated) Dispatcher::Send(EventId::GoldRushPlayerStakes, EventInfo_I(stake), Dispatcher::EventTargetType::ToMaster);
}

int TotalStake() {
    return currentStake;
}

void TotalStake(int value) {
    if (!activated) return;
    currentStake = std::clamp(value, 0, MAX_AWARD);
    TankIndicators::SetGoldRushAward(currentStake);
    TopPanelValues::SetGoldRushAward(currentStake);
    if (currentStake > 0) return;
    AwardPermission(false);
    Leader(0);
}

int Leader() {
    return leader;
}

void Leader(int playerId) {
    if (!activated) return;
    leader = playerId;
    TankIndicators::SetGoldRushLeader(playerId);
    ShowWhetherMine();
}

bool AwardPermission() {
    return awardPermission;
}

void AwardPermission(bool value) {
    if (!activated) return;
    awardPermission = value;
    ShowWhetherMine();
}

int FindLeader(const std::map<int, Shared<PlayerStat>>& statistics) {
    int best = 0;
    std::optional<std::tuple<int, int, int>> bestRank;
    for (const auto& [playerId, row] : statistics) {
        const std::tuple rank(row->score, row->kills, -row->deaths);
        if (playerId != BattleController::MyPlayerId() && rank > bestRank) best = playerId, bestRank = rank;
    }
    return best;
}
}
