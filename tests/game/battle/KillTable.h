#pragma once

#include <gtest/gtest.h>

#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/tools/Format.h"
#include "game/options/Game.h"
#include "harness/Driver.h"
#include "harness/Guest.h"

// What this device counts when one vehicle destroys another: the player's and, as the master, two bots', but not another player's.
struct KillTable : Driver, testing::Test {
    explicit KillTable(const std::string& map) : Driver(map, /*id=*/1, /*bots=*/2) {
        const auto& all = BattleController::allVehicles;
        const auto isReady = [](const auto& entry) { return entry.second && entry.second->IsAvailable(); };
        EXPECT_TRUE(Within(60, [&] { return all.size() == 3 && std::ranges::all_of(all, isReady); }));
        GameData::maxBotCount = 0;  // otherwise another bot would come, because all are in one team
    }

    void Check() {
        constexpr int me = 1, another = 101, gone = 77;
        const int bot = std::next(BattleController::allVehicles.begin())->first, second = BattleController::allVehicles.rbegin()->first;
        const int ownFault = GameData::IsGame(Game::Morkane) ? 0 : 1;  // helicopters that bring themselves down have no death counted
        struct Case {
            int attacker, victim, kills, deaths;
        };
        const Case cases[] = {{me, bot, 1, 1},      {gone, me, 0, 1},    {me, another, 1, 0},   {me, me, 0, ownFault},
                              {bot, me, 1, 1},      {bot, second, 1, 1}, {bot, another, 1, 0},  {another, me, 0, 1},
                              {another, bot, 0, 1}, {gone, bot, 0, 1},   {gone, another, 0, 0}, {bot, bot, 0, ownFault}};
        for (const auto mode : {GameData::GameMode::Deathmatch, GameData::GameMode::Team}) {
            GameData::gameModes = {mode};
            GameData::Mode(mode);
            const bool areFriends = mode == GameData::GameMode::Team;  // nobody was given another team
            for (const auto& [attacker, victim, kills, deaths] : cases) {
                SCOPED_TRACE(Format("{0} destroys {1}, mode {2}", attacker, victim, mode));
                const Guest guest(1, vehicle->object.Position() + Vec3::Up * 30);
                EXPECT_TRUE(Within(1, [&] { return guest.Tell({guest.vehicle->object.Position(), {}}), guest.vehicle->IsAvailable(); }));
                for (const int mine : {me, bot, second}) {
                    const auto revived = BattleController::Vehicle(mine);
                    revived->Respawn(revived->object.Position(), {}, /*restoreLife=*/true);
                }
                const auto killsOf = [](int id) {
                    return BattleController::Vehicle(id) ? BattleController::Vehicle(id)->statistics->kills : 0;
                };
                const auto deathsOf = [](int id) { return BattleController::Vehicle(id)->statistics->deaths; };
                const int killsBefore = killsOf(attacker), deathsBefore = deathsOf(victim), inARow = BattleStatisticsManager::KillsInARow();
                const int offender = BattleController::LastOffender();

                if (GameData::IsGame(Game::Morkane))
                    Dispatcher::Send(EventId::HelicopterKilled, HelicopterKill{victim, attacker, vehicle->object.Position()});
                else
                    Dispatcher::Send(EventId::TankKilled, Kill{victim, attacker});
                const int counted = areFriends ? 0 : kills;
                EXPECT_EQ(killsOf(attacker), killsBefore + counted);
                EXPECT_EQ(deathsOf(victim), deathsBefore + deaths);

                const bool isReported = victim == me && deaths && attacker != gone;  // only helicopters note an attacker who has left
                EXPECT_EQ(BattleStatisticsManager::KillsInARow(), victim == me ? 0 : inARow + (attacker == me ? counted : 0));
                const bool isAvenged = attacker == me && counted && victim == offender;
                const bool isNoted = isReported || (victim == me && attacker == gone && GameData::IsGame(Game::Morkane));
                EXPECT_EQ(BattleController::LastOffender(), isNoted ? attacker : isAvenged ? 0 : offender);
                Dispatcher::Send(EventId::TankLeftTheGame, AboutPlayer{another});
                guest.vehicle->object.Destroy();
                Pass(0.1);
            }
        }
    }
};
