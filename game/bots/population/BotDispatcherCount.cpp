// How many bots a room has. The tasks here may outlive the battle or the role of master, so they check for that after every wait.

#include <algorithm>

#include "engine/navigation/NavigationSurface.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

using Matchmaking::MatchMaker::IsArriving;

namespace {
// Below 0 in an overfull room. Players on their way to the battle need places, and others are reserved for players who lost the connection.
// The same player may be counted in both numbers, so only the larger one is subtracted.
int FreePlaces() {
    const auto stay =
        std::ranges::count_if(BattleController::allVehicles, [](auto& one) { return !BattleController::IsLeaving(one.first); });
    const auto arriving = std::ranges::count_if(Realtime().CurrentRoom()->players, [](auto& player) { return IsArriving(player.first); });
    return GameData::maxPlayers - int(stay) - std::max(int(arriving), RoomProperties::Here().ReservedPlaces());
}

// In a team battle, one more bot may come if the teams differ. Otherwise two friends would always fight five against four.
int MostBots() {
    const auto teams = Matchmaking::MatchMaker::CountTeamMembers();
    const bool isOneShort = GameData::IsTeamMode() && GameData::maxBotCount > 0 && teams[0] != teams[1];
    return std::min(GameData::maxBotCount + int(isOneShort), GameData::mostBots);
}

// Whole seconds, always below the maximum.
int EngageDelay() {
    return MiscTools::RandomBetween(GameData::minBotEngageDelay, std::max(GameData::minBotEngageDelay, GameData::maxBotEngageDelay - 1));
}
}

// ---- Adding them

// The battle tutorial creates its bots by itself.
bool BotDispatcher::AreBotsWanted() const {
    return IsInCharge() && GameData::isBotsEnabled && !ProfileInfo::IsBattleTutorial();
}

Task<> BotDispatcher::CheckIfBotsRequired(bool waitBeforeBotCreating) {
    if (waitingForBotsInProgress || !AreBotsWanted()) co_return;
    waitingForBotsInProgress = true;
    const Finally release{[this] { waitingForBotsInProgress = false; }};

    // 1. Too many.
    RemoveUnnecessaryBots(-FreePlaces());

    // 2. Too few. People may join and bots may leave meanwhile, so they are counted again for each one.
    if (waitBeforeBotCreating) co_await NextFrame;  // by then, all handlers know who joined or left
    const auto isOneMissing = [this] { return IsInCharge() && FreePlaces() > 0 && std::ssize(allBots) < GameData::minBotCount; };
    while (isOneMissing()) {
        co_await NextPhysicsStep;  // at most one bot in each step
        if (!isOneMissing() || !co_await AddBot()) break;
    }
    if (IsInCharge()) RefreshBotCounter();
}

Task<> BotDispatcher::BotEnterRoutine() {
    co_await NextPhysicsStep;  // by then, all handlers have had the event that started this
    if (!AreBotsWanted()) co_return;
    const int entering = ++lastEntering;
    for (double due = Now::time + EngageDelay(); IsInCharge() && entering == lastEntering; co_await RealSeconds(1)) {
        co_await Until{[this] { return !waitingForBotsInProgress; }};
        if (!AreBotsWanted() || Now::time < due || FreePlaces() <= 0 || std::ssize(allBots) >= MostBots()) continue;
        co_await AddBot();
        if (IsInCharge()) RefreshBotCounter();
        due = Now::time + EngageDelay();
    }
}

Task<bool> BotDispatcher::AddBot() {
    // 1. It needs its settings and the navigation mesh. Using a mesh that is still being built would hold up the frame.
    co_await Until{
        [this] { return !settingsLoading.Running() && !(NavigationSurface::Instance && NavigationSurface::Instance->IsBusy()); }};
    if (!IsInCharge() || FreePlaces() <= 0) co_return false;

    // 2. The event that creates the bot goes through the room server. Until it is back, the next bot would get the same team and layer.
    constexpr double patience = 10;  // seconds
    const int botId = co_await CreateBotForCurrentProject();
    for (const double latest = Now::realTime + patience; botId != 0 && IsInCharge() && Now::realTime < latest; co_await NextFrame)
        if (allBots.contains(botId)) {
            RemoveUnnecessaryBots(-FreePlaces());  // players may have joined meanwhile
            co_return true;
        }
    co_return false;
}

// The master runs all of the room's bots, so its `botDict` is complete.
void BotDispatcher::RefreshBotCounter() {
    if (IsInCharge()) Realtime().SetRoomProperties({{RoomKey::bots, int(botDict.size())}});
}

// ---- Removing them

// In a team battle, MatchMaker frees a place in the team that the player gets.
void BotDispatcher::OnNewPlayerConnected() {
    if (IsInCharge() && GameData::IsMode(GameData::GameMode::Deathmatch)) RemoveUnnecessaryBots(-FreePlaces());
}

void BotDispatcher::RemoveUnnecessaryBots(int count) {
    if (count <= 0) return;
    auto staying = teamBots;
    for (auto& team : staying)
        std::erase_if(team, [](const auto& bot) { return !bot || BattleController::IsLeaving(bot->data->playerId); });

    for (; count > 0; --count) {
        auto& larger = staying[staying[0].size() < staying[1].size() ? 1 : 0];
        if (larger.empty()) return;
        const auto worst = std::ranges::min_element(larger, {}, [](const auto& bot) { return bot->statistics->score; });
        (*worst)->Explode();
        BattleController::RemoveBot(*worst);
        larger.erase(worst);
    }
    RefreshBotCounter();
}

void BotDispatcher::RemoveBot(int botId) {
    if (const auto bot = allBots.find(botId); bot != allBots.end()) BattleController::RemoveBot(bot->second);
}
