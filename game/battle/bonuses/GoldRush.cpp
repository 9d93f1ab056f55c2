#include "game/battle/bonuses/GoldRush.h"

#include <algorithm>
#include <tuple>

#include "engine/objects/Now.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"

namespace GoldRush {
namespace {
bool activated = false;
int currentStake = 0, leader = 0;
bool awardPermission = false;
double ownerlessSince = INFINITY;

void OnPlayerStakes(int gold) {
    if (!Realtime().IsMaster() || BattleController::allVehicles.size() < 2) return;  // nobody else could win the pot
    NetValue::Table changed;
    if (currentStake == 0) {
        leader = FindLeader(BattleController::GameStat());
        changed = {{RoomKey::goldLeader, leader}, {RoomKey::awardPermission, false}};
    }
    const int stake = std::clamp(gold, 0, MAX_AWARD);  // nobody can take gold out
    currentStake = std::min(currentStake + stake, MAX_AWARD);
    changed[RoomKey::stake] = currentStake;
    Realtime().SetRoomProperties(changed);
}

// The player is out of the battle. The master drops the pot if it was theirs. The others only remember that the vehicle may have left it,
// whoever the leader is: the master's message that the pot has no leader can arrive first.
void DropPotOf(int playerId) {
    const auto vehicle = BattleController::Vehicle(playerId);
    if (vehicle && (playerId == leader || !Realtime().IsMaster())) BonusDispatcher::GenerateKillBonus(vehicle, {});
}

void OnVehicleOutOfTime(int playerId) {
    if (currentStake == 0) return;
    if (playerId == leader && playerId == BattleController::MyPlayerId() && awardPermission) {
        Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(currentStake));
        Realtime().SetRoomProperties({{RoomKey::stake, 0}});
    } else {
        DropPotOf(playerId);  // a leader who was entitled to the pot would have emptied it by now
    }
}

// A leader who leaves drops the pot, whatever the reason. Leaders who only lost the connection come back next to it.
void OnVehicleLeft(int playerId) {
    if (currentStake > 0 && playerId != BattleController::MyPlayerId()) DropPotOf(playerId);
}

// The room only reports changes, and the pot may have been filled before the local player joined.
void OnMainTankAppeared() {
    if (const Room* room = Realtime().CurrentRoom()) RoomPropertiesChanged(room->properties);
}
}

void ActivateForBattle() {
    Disactivate();
    activated = true;
    Dispatcher::Subscribe(EventId::GoldRushPlayerStakes, &OnPlayerStakes);
    Dispatcher::Subscribe(EventId::TankOutOfTime, &OnVehicleOutOfTime);
    Dispatcher::Subscribe(EventId::TankLeftTheGame, &OnVehicleLeft, Dispatcher::EARLY_PRIORITY - 1);  // before the vehicle is forgotten
    Dispatcher::Subscribe(EventId::MainTankAppeared, &OnMainTankAppeared);
}

void Disactivate() {
    activated = awardPermission = false;
    currentStake = leader = 0;
    Dispatcher::Unsubscribe(EventId::GoldRushPlayerStakes, &OnPlayerStakes);
    Dispatcher::Unsubscribe(EventId::TankOutOfTime, &OnVehicleOutOfTime);
    Dispatcher::Unsubscribe(EventId::TankLeftTheGame, &OnVehicleLeft);
    Dispatcher::Unsubscribe(EventId::MainTankAppeared, &OnMainTankAppeared);
}

// The pot is left without a leader if the next one leaves just before getting it, or the master just before dropping it. After
// `longestWay`, no message about a leader can still be on its way, so the master names a new one.
void Watch() {
    const bool isOnMap =
        std::ranges::any_of(BonusDispatcher::BonusItems(), [](auto& item) { return item->bonusType == BonusType::GoldRush; });
    const bool isOwnerless = currentStake > 0 && !isOnMap && !BattleController::Vehicle(leader);
    ownerlessSince = isOwnerless ? std::min(ownerlessSince, Now::realTime) : INFINITY;
    if (Now::realTime < ownerlessSince + Realtime().longestWay) return;
    if (const int best = FindLeader(BattleController::GameStat()))
        Realtime().SetRoomProperties({{RoomKey::goldLeader, best}, {RoomKey::awardPermission, false}});
}

// The leader may empty the pot, and a player who picks it up may become the leader.
bool MayWrite(int sender, std::string_view key, const NetValue& value) {
    const int* number = value.Get<int>();
    if (!number) return false;
    return (key == RoomKey::stake && sender == leader && *number == 0) || (key == RoomKey::goldLeader && leader == 0 && *number == sender);
}

void RoomPropertiesChanged(const NetValue::Table& changed) {
    const RoomProperties room = RoomProperties::Here();
    if (changed.contains(RoomKey::awardPermission)) AwardPermission(room.AwardPermission());
    if (changed.contains(RoomKey::goldLeader)) Leader(room.GoldLeader());
    if (changed.contains(RoomKey::stake)) TotalStake(room.Stake());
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
    Dispatcher::Send(EventId::GoldRushChanged);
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
    Dispatcher::Send(EventId::GoldRushChanged);
}

bool AwardPermission() {
    return awardPermission;
}

void AwardPermission(bool value) {
    if (!activated) return;
    awardPermission = value;
    Dispatcher::Send(EventId::GoldRushChanged);
}

int FindLeader(const std::map<int, Shared<PlayerStat>>& statistics) {
    int best = 0;
    std::optional<std::tuple<int, int, int>> bestRank;
    for (const auto& [playerId, row] : statistics) {
        const std::tuple rank(row->score, row->kills, -row->deaths);
        if (playerId != BattleController::MyPlayerId() && rank > bestRank) {
            best = playerId;
            bestRank = rank;
        }
    }
    return best;
}
}
