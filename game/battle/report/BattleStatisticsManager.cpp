#include "game/battle/report/BattleStatisticsManager.h"

#include <array>
#include <cmath>
#include <set>
#include <tuple>

#include "engine/data/SceneClass.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/GameDataModes.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(BattleStatisticsManager, Component)

using enum BattleCounter;

namespace {
void Count(BattleCounter counter, int amount = 1) {
    BattleStatisticsManager::BattleStats()[counter] += amount;
}

std::optional<BattleCounter> PickupCounter(BonusType type) {
    switch (type) {
        case BonusType::Fuel:
            return EarnedFuel;
        case BonusType::Reload:
            return EarnedReloadSpeedBoosters;
        case BonusType::Boost:
            return EarnedMoveSpeedBoosters;
        case BonusType::Attack:
            return EarnedAttackBoosters;
        case BonusType::Landmine:
            return EarnedMines;
        case BonusType::Health:
            return EarnedHeals;
        case BonusType::MissileShell:
            return EarnedMissiles;
        default:
            return {};
    }
}
}

void BattleStatisticsManager::WhenWoken() {
    Instance = this;
    isRoomFull = isRevengeDone = false;
    killsInARow = 0;
    Dispatcher::Subscribe(EventId::MyTankShots, this, &BattleStatisticsManager::OnMyTankShots);
    Dispatcher::Subscribe(EventId::TankTakesDamage, this, &BattleStatisticsManager::OnTankTakesDamage);
    Dispatcher::Subscribe(EventId::TankOutOfTime, this, &BattleStatisticsManager::OnTankOutOfTime);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &BattleStatisticsManager::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::LeftRoom, this, &BattleStatisticsManager::OnLeftRoom);
    Dispatcher::Subscribe(EventId::NetJoinedRoom, this, &BattleStatisticsManager::OnJoinedRoom);
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &BattleStatisticsManager::OnTankJoinedBattle);
    Dispatcher::Subscribe(EventId::RevengeDone, this, &BattleStatisticsManager::OnRevengeDone);
    // A pickup is counted late, once it has had its effect.
    Dispatcher::Subscribe(EventId::ItemTaken, this, &BattleStatisticsManager::OnItemTaken, Dispatcher::LATE_PRIORITY);
    Dispatcher::Subscribe(EventId::GoldAcquired, this, &BattleStatisticsManager::OnGoldAcquired);
    Dispatcher::Subscribe(EventId::SilverAcquired, this, &BattleStatisticsManager::OnSilverAcquired);
    Dispatcher::Subscribe(EventId::TroubleDisconnect, this, &BattleStatisticsManager::OnTroubleDisconnect);
    Dispatcher::Subscribe(EventId::PlayerFled, this, &BattleStatisticsManager::OnPlayerFled);
}

// ---- What happens

std::optional<CountedWeapon> BattleStatisticsManager::WeaponOf(GunShellInfo::ShellType shellType) {
    using enum GunShellInfo::ShellType;
    switch (shellType) {
        case Usual:
            return CountedWeapon::Gun;
        case Missile_SACLOS:
            return CountedWeapon::SACLOS;
        case Missile_Med:  // the rockets of cars count as guided missiles
            if (GameData::IsGame(Game::Zentrik)) return CountedWeapon::SACLOS;
            return {};
        case Missile_ATGW:
            return CountedWeapon::ATGW;
        case Grenade_AGS:
            return CountedWeapon::AGS;
        case MachineGun:
            return CountedWeapon::MachineGun;
        default:
            return {};
    }
}

void BattleStatisticsManager::OnMyTankShots(const AboutWeapon& shot) {
    if (shot.shellType == GunShellInfo::ShellType::IRCM) Count(Shoots_IRCM);
    if (const auto weapon = WeaponOf(shot.shellType)) Count(OfWeapon(Shoots, *weapon));
}

// Grenades and guided missiles also hurt the player and friends. Nobody is paid for that.
void BattleStatisticsManager::OnTankTakesDamage(const TakenHit& hit) {
    if (hit.attackerId != BattleController::MyPlayerId()) return;
    const auto victim = BattleController::Vehicle(hit.victimId);
    if (victim && (victim->IsMain() || victim->IsMainsFriend())) return;
    const auto weapon = WeaponOf(hit.shellType);
    if (!weapon) return;
    Count(OfWeapon(GivenDamage, *weapon), hit.damage);
    Count(OfWeapon(Hits, *weapon), hit.hits);
}

// The battle's quest reads this count of Frags. At the end, OnLeftRoom replaces it with the table's number, which the player's totals get.
void BattleStatisticsManager::CountKill() {
    Count(Frags);
    int& most = BattleStats()[MaxKillsInARowPerBattle];
    most = std::max(most, ++killsInARow);
}

// Other players' rows are kept for the final ranking. A player who came back under a new number has only one row.
void BattleStatisticsManager::OnTankOutOfTime(int playerId) {
    if (playerId == BattleController::MyPlayerId()) {
        // Set here, too, because SetAccomplishedBattleStats does nothing if the player's vehicle is gone.
        BattleStats()[ProperEndBattle] = 1;
        BattleStats()[PhotonDisconnect] = 0;
        SetAccomplishedBattleStats();
        return;
    }
    const auto vehicle = BattleController::Vehicle(playerId);
    if (!vehicle || BattleController::IsLastBattleEnding()) return;
    const auto row = vehicle->statistics;
    int key = row->playerId;
    for (const auto& [id, kept] : OutOfTimeVehicles)
        if (row->profileId > 0 && kept->profileId == row->profileId) key = id;
    OutOfTimeVehicles[key] = row;
}

// After a lost connection this may be another room, where the same numbers belong to other players.
void BattleStatisticsManager::OnJoinedRoom() {
    int number = -1;  // stands for no player; rows get lower numbers, which nobody has
    for (auto& [id, row] : std::exchange(OutOfTimeVehicles, {})) {
        row->playerId = --number;
        OutOfTimeVehicles[number] = row;
    }
}

void BattleStatisticsManager::OnMainTankAppeared() {
    BattleStats()[RoomLevel] = RoomProperties::Here().Level();
}

// Saves what the player's vehicle has counted: after a lost connection it is gone, and the player may never come back.
void BattleStatisticsManager::OnLeftRoom() {
    WriteMileage();
    auto& stats = BattleStats();
    stats[PlayedTime] = int(BattleController::TimeInBattleNet());
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) return;
    stats[EarnedExperience] = vehicle->statistics->score;
    stats[Frags] = vehicle->statistics->kills;
    stats[Deaths] = vehicle->statistics->deaths;
}

void BattleStatisticsManager::OnTankJoinedBattle() {
    if (int(BattleController::allVehicles.size()) == GameData::maxPlayers) isRoomFull = true;
}

void BattleStatisticsManager::OnItemTaken(const TakenItem& taken) {
    if (taken.takerId != BattleController::MyPlayerId()) return;
    if (const auto counter = PickupCounter(taken.type)) Count(*counter);
}

void BattleStatisticsManager::OnGoldAcquired(int gold) {
    Count(EarnedGold, gold);
}

void BattleStatisticsManager::OnSilverAcquired(int silver) {
    Count(EarnedSilver, silver);
}

// ---- The end

void BattleStatisticsManager::OnTroubleDisconnect() {
    if (!SetAccomplishedBattleStats()) MyVehicleRank = rankAfterLostConnection;
}

void BattleStatisticsManager::OnPlayerFled() {
    if (!SetAccomplishedBattleStats()) MyVehicleRank = noRank;
}

bool BattleStatisticsManager::SetAccomplishedBattleStats() {
    const auto me = BattleController::MyVehicle();
    if (!me || !BattleController::BattleAccomplished()) return false;

    // 1. All players, including those who have left, by team and with the best first. Whoever has already begun another battle in this room
    //    has two rows, of which the better one counts.
    auto rows = BattleController::gameStat;
    rows.insert(OutOfTimeVehicles.begin(), OutOfTimeVehicles.end());
    auto& all = AllVehiclesStatsSorted;
    all.clear();
    for (const auto& [id, row] : rows) all.push_back(row);
    std::ranges::stable_sort(all, {}, [](const Shared<PlayerStat>& row) { return std::tuple(-row->score, -row->kills, row->deaths); });
    std::set<int> profiles{me->data->profileId};  // nobody can take the local player's place with the same number
    std::erase_if(all,
                  [&](const auto& row) { return row->profileId != 0 && row != me->statistics && !profiles.insert(row->profileId).second; });
    std::ranges::stable_sort(all, {}, [](const Shared<PlayerStat>& row) { return row->teamId; });

    // 2. Whoever leaves is replaced, so a team can have more rows than places. Bots make way for players here, too, and the best ones stay.
    std::array<int, 2> forBots{};
    forBots.fill(GameData::IsTeamMode() ? Matchmaking::MatchMaker::MaxPlayersPerTeam() : GameData::maxPlayers);
    const auto isBot = [](const Shared<PlayerStat>& row) { return row->profileId < 0; };  // OnJoinedRoom changes the player ids
    for (const auto& row : all) forBots[row->teamId != 0] -= !isBot(row);
    std::erase_if(all, [&](const auto& row) { return isBot(row) && forBots[row->teamId != 0]-- <= 0; });

    // 3. The rank is the place in the player's own team. A team that loses, or draws, has none.
    MyVehicleRank = 1;
    for (const auto& row : all) {
        if (row->playerId == BattleController::MyPlayerId()) break;
        if (row->teamId == me->data->teamId) ++MyVehicleRank;
    }
    if (GameData::IsTeamMode() && ScoreCounter::EnemyTeamScore >= ScoreCounter::FriendTeamScore) MyVehicleRank = noRank;

    IsEnoughPlayers = all.size() > 1;
    BattleStats()[ProperEndBattle] = 1;
    BattleStats()[PhotonDisconnect] = 0;
    return true;
}

void BattleStatisticsManager::SetOtherBattleStats() {
    if (!BattleController::MyVehicle()) return;
    WriteMileage();
    CalcAccuracy();
    BattleStats()[MyPlayerId] = BattleController::MyPlayerId();
}

void BattleStatisticsManager::WriteMileage() {
    if (const auto vehicle = BattleController::MyVehicle()) BattleStats()[Mileage] = int(vehicle->Odometer);
}

void BattleStatisticsManager::CalcAccuracy() {
    auto& stats = BattleStats();
    for (const CountedWeapon weapon : countedWeapons)
        if (const int shoots = stats[OfWeapon(Shoots, weapon)]; shoots > 0)
            stats[OfWeapon(Accuracy, weapon)] = int(float(stats[OfWeapon(Hits, weapon)]) * 100 / float(shoots));
}
