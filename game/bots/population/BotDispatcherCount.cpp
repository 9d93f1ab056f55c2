// How many bots a room has. The tasks here outlive the battle and the master's role, so they ask after every wait.

#include <algorithm>

#include "engine/navigation/NavigationSurface.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

using Matchmaking::MatchMaker::IsArriving;

namespace {
// Below 0 in an overfull room. Places of players who are on their way are not free, nor those that are kept for dropped ones. As both may
// be the same players, only the larger number counts.
int FreePlaces() {
    const auto stay = std::ranges::count_if(BattleController::allVehicles, [](auto& one) { return !BotDispatcher::IsLeaving(one.first); });
    const auto arriving = std::ranges::count_if(Realtime().CurrentRoom()->players, [](auto& player) { return IsArriving(player.first); });
    return GameData::maxPlayers - static_cast<int>(stay) - std::max(static_cast<int>(arriving), RoomProperties::Here().ReservedPlaces());
}

// Whole seconds; never quite the longest.
int EngageDelay() {
    return MiscTools::RandomBetween(GameData::minBotEngageDelay, std::max(GameData::minBotEngageDelay, GameData::maxBotEngageDelay - 1));
}

bool MayRemove() {
    if (Disconnect::BattleConnectManager::IsMasterClient()) return true;
    DT::LogError("Only master can add/remove bots");
    return false;
}
}

// ---- In

// The battle tutorial makes its bots by itself.
bool BotDispatcher::AreBotsWanted() const {
    return IsInCharge() && GameData::isBotsEnabled && !ProfileInfo::IsBattleTutorial();
}

Task<> BotDispatcher::CheckIfBotsRequired(bool waitBeforeBotCreating) {
    if (waitingForBotsInProgress || !AreBotsWanted()) co_return;
    waitingForBotsInProgress = true;
    const Finally release{[this] { waitingForBotsInProgress = false; }};

    // 1. Too many.
    RemoveUnnecessaryBots(-FreePlaces());

    // 2. Too few. People may come and bots go meanwhile, so it counts anew for each.
    if (waitBeforeBotCreating) co_await NextFrame;  // by then all have heard who came or left
    const auto isOneMissing = [this] { return IsInCharge() && FreePlaces() > 0 && std::ssize(allBots) < GameData::minBotCount; };
    while (isOneMissing()) {
        co_await NextPhysicsStep;  // one bot in each, at most
        if (!isOneMissing() || !co_await AddBot()) break;
    }
    if (IsInCharge()) RefreshBotCounter();
}

Task<> BotDispatcher::BotEnterRoutine() {
    co_await NextPhysicsStep;  // by then all have heard of the event that began this
    if (!AreBotsWanted()) co_return;
    const int entering = ++lastEntering;
    for (double due = Now::time + EngageDelay(); IsInCharge() && entering == lastEntering; co_await RealSeconds(1)) {
        co_await Until{[this] { return !waitingForBotsInProgress; }};
        if (!AreBotsWanted() || Now::time < due || FreePlaces() <= 0 || std::ssize(allBots) >= GameData::maxBotCount) continue;
        co_await AddBot();
        if (IsInCharge()) RefreshBotCounter();
        due = Now::time + EngageDelay();
    }
}

Task<bool> BotDispatcher::AddBot() {
    // 1. It needs its settings and the navigation mesh. Asking for a mesh that is still being made would hold the frame up.
    co_await Until{
        [this] { return !settingsLoading.Running() && !(NavigationSurface::Instance && NavigationSurface::Instance->IsBusy()); }};
    if (!IsInCharge() || FreePlaces() <= 0) co_return false;

    // 2. Its event goes by way of the room server. Until it is back, the next bot would get the same team and layer.
    constexpr double patience = 10;
    const int botId = co_await CreateBotForCurrentProject();
    for (const double latest = Now::realTime + patience; botId != 0 && IsInCharge() && Now::realTime < latest; co_await NextFrame)
        if (allBots.contains(botId)) {
            RemoveUnnecessaryBots(-FreePlaces());  // players may have come meanwhile
            co_return true;
        }
    co_return false;
}

// The master runs all of the room's bots, so his `botDict` has them all.
void BotDispatcher::RefreshBotCounter() {
    if (IsInCharge()) Realtime().SetRoomProperties({{RoomKey::bots, static_cast<int>(botDict.size())}});
}

// ---- Out

// In a team battle the matchmaker makes room, in the team that the player gets.
void BotDispatcher::OnNewPlayerConnected() {
    if (IsInCharge() && GameData::IsMode(GameData::GameMode::Deathmatch)) RemoveUnnecessaryBots(-FreePlaces());
}

void BotDispatcher::RemoveUnnecessaryBots(int count) {
    if (count <= 0) return;
    auto staying = teamBots;
    for (auto& team : staying) std::erase_if(team, [](const auto& bot) { return !bot || IsLeaving(bot->data->playerId); });

    for (; count > 0; --count) {
        auto& larger = staying[staying[0].size() < staying[1].size() ? 1 : 0];
        if (larger.empty()) return;
        const auto worst = std::ranges::min_element(larger, {}, [](const auto& bot) { return bot->statistics->score; });
        (*worst)->Explode();
        RemoveBot(*worst);
        larger.erase(worst);
    }
    RefreshBotCounter();
}

// It has been taken out of the network, and its vehicle is still here.
bool BotDispatcher::IsLeaving(int playerId) {
    return IsBotId(playerId) && BattleController::Vehicle(playerId) && !NetworkView::Find(playerId - DEFAULT_BOT_ID);
}

void BotDispatcher::RemoveBot(const Ref<VehicleController>& bot) {
    if (!MayRemove()) return;
    if (!bot->IsBot()) return DT::LogError("Trying to remove player as a bot! Cancelled.");
    bot->SetStartBotProperties({}, {});    // none of them stays
    ForgetSpawnEvent(bot->NetView->Id());  // first, or a player who comes in between would have this bot alone, and for ever
    bot->NetView->DestroyForAll();
}

void BotDispatcher::RemoveBot(int botId) {
    if (const auto bot = allBots.find(botId); MayRemove() && bot != allBots.end()) RemoveBot(bot->second);
}
