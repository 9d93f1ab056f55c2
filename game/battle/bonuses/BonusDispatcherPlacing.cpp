// The master keeps the map's bonus points filled, and stores in the room when the next ones are due, so that the next master can carry on.

#include "game/battle/bonuses/BonusAmounts.h"
#include "game/battle/bonuses/BonusDispatcher.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/battle/bonuses/BonusPoints.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/vehicles/base/VehicleController.h"

const Http::BonusDispatcher& BonusDispatcher::Options() {
    return Http::BattleServer::Instance()->options.bonusDispatcher;
}

static int UntakenMapBonuses() {
    const auto isUntaken = [](const auto& item) { return item->IsMapBonus() && !item->IsTaken(); };
    return int(std::ranges::count_if(BonusDispatcher::BonusItems(), isUntaken));
}

void BonusDispatcher::CountMapBonuses(int change) {
    Realtime().SetRoomProperties({{RoomKey::bonuses, RoomProperties::Here().Bonuses() + change}});
}

void BonusDispatcher::OnImMaster(bool hasMadeRoom) {
    DT::Log("I'm MASTER!");
    CleanRoom();
    placing.Stop();
    placing = Run(CheckRoomBonuses(hasMadeRoom));
}

// A bonus that was touched just before the last master left is still there. If it is one that masters give out (`syncByMaster`), nobody has
// got it yet, unless it is being removed in this frame. The room's bonus count is corrected, too, because the last master may have written
// anything.
void BonusDispatcher::CleanRoom() {
    for (const auto& item : std::vector(bonusItems))
        if (item->IsTaken() && !item->object.Dying()) item->syncByMaster ? Grant(item) : RemoveForAll(item);
    Realtime().SetRoomProperties({{RoomKey::bonuses, UntakenMapBonuses()}});
}

Routine BonusDispatcher::CheckRoomBonuses(bool iAmCreator) {
    // 1. The game server decides how many bonuses there are, and which. The tutorial's battle doesn't wait because the game server
    // never hears of it.
    while (!GameManager::BattleOptionsReceived() && Realtime().IsMaster() && !ProfileInfo::IsBattleTutorial()) co_await NextFrame;
    if (!Realtime().IsMaster() || !Realtime().CurrentRoom()) co_return;
    if (mapBonusNames.empty()) SetChances();
    const double interval = std::max<double>(MIN_BONUS_REFRESH_INTERVAL, Options().bonusRefreshInterval);

    // 2. The schedule starts now, or goes on from the last master's. Refills that were missed meanwhile follow, one a second.
    double nextRefill = iAmCreator ? Realtime().Time() : RoomProperties::Here().NextBonuses(interval);
    if (iAmCreator) Realtime().SetRoomProperties({{RoomKey::nextBonuses, nextRefill}});
    while (Realtime().IsMaster() && Realtime().CurrentRoom()) {
        if (Realtime().Time() >= nextRefill) {
            // The first player who returns to an empty room becomes its master before their device has built the bonuses that lie there. So
            // the room's own count matters, too.
            const int there = std::max(RoomProperties::Here().Bonuses(), UntakenMapBonuses());
            if (CheckPlayersAmount() || ProfileInfo::IsBattleTutorial())
                GenerateMapBonuses(std::clamp(Options().bonusesInRoom, 0, MAX_BONUSES_IN_ROOM) - there);
            nextRefill += interval;
            Realtime().SetRoomProperties({{RoomKey::nextBonuses, nextRefill}});
        }
        GoldRush::Watch();
        co_await Seconds(1);
    }
}

// Somebody must be there to fight for the bonuses: a clan on its own would only collect them.
bool BonusDispatcher::CheckPlayersAmount() {
    const auto& vehicles = BattleController::allVehicles;
    if (vehicles.empty() || std::ssize(vehicles) < GameData::BonusChancesData.minPlayersForSpawn) return false;
    const std::string& firstClan = vehicles.begin()->second->data->clanName;
    return firstClan.empty() || std::ranges::any_of(vehicles, [&](const auto& one) { return one.second->data->clanName != firstClan; });
}

void BonusDispatcher::SetChances() {
    const Http::BonusDispatcher& options = Options();
    const int fuelChance = ProfileInfo::IsBattleTutorial() ? 0 : options.fuelBonusChance;  // nothing found in the tutorial is kept
    mapBonusNames = {"Bonus_Health", "Bonus_Fuel", "Bonus_Attack", "Bonus_Reload", "Bonus_Speedup", "Bonus_Landmine", "Bonus_Missile"};
    mapBonusChances = {options.healthBonusChance,  fuelChance,
                       options.attackBonusChance,  options.reloadBonusChance,
                       options.speedupBonusChance, options.landmineBonusChance,
                       options.missileBonusChance};
}

void BonusDispatcher::GenerateMapBonuses(int count) {
    if (count <= 0 || !Realtime().IsMaster()) return;
    if (mapBonusNames.empty()) SetChances();
    int placed = 0;
    for (const std::string& name : MiscTools::GetRandomFromSeveral<std::string>(mapBonusChances, mapBonusNames, count)) {
        const auto point = BonusPoints::GetRandomPoint();
        if (!point || name.empty()) break;  // no point is free, or all chances are below 0
        BonusPoints::LockPoint(point->index);
        const int amount = name == "Bonus_Missile" ? 1 : 0;  // only missiles are counted
        Announce(name, point->position, /*isMapBonus=*/true,
                 {amount, point->index, Realtime().Time() + MAP_BONUS_APPEARANCE_TIME, /*ownerId=*/0});
        ++placed;
    }
    CountMapBonuses(placed);
}
