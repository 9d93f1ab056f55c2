#include <climits>
#include <cmath>

#include "engine/objects/SceneObject.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/shells/ShellPoolManager.h"

using Disconnect::BattleConnectManager;

void BattleController::EachFrame() {
    for (const auto& [player, vehicle] : allVehicles)
        if (vehicle && vehicle->IsAvailable()) Peer::Watch(*vehicle);
    AdvanceClock();
    if (timeInBattleNet >= battleDuration && playerInBattle) EndBattle(EndBattleCause::Timeouted);
}

// The clock is stopped until the player's vehicle has appeared, and during a reconnection.
void BattleController::AdvanceClock() {
    const auto& connection = BattleConnectManager::Instance;
    if (roomWasFulled && connection && connection->InBattle()) {
        timeInBattleEngine += Now::frameTime;
        timeInBattleNet += DeltaTimeNet();
    } else {
        previousNetTime = Realtime().Time();
    }
}

float BattleController::DeltaTimeNet() {
    const double now = Realtime().Time();
    const double before = std::exchange(previousNetTime, now);
    return before > 0 && std::abs(now - before) <= GameData::reconnectTimeout ? float(now - before) : 0;
}

// Without bots, a room never closes, and friends begin their next battle there while the last of them are still fighting. So whoever leaves
// within the first minute of five isn't part of the new battle.
bool BattleController::IsLastBattleEnding() {
    constexpr float share = 0.2f;
    return Instance && !GameData::isBotsEnabled && Now::realTime < Instance->firstAppearance + share * battleDuration;
}

// The tutorial's battle has no end.
int BattleController::TimeRemaining() {
    const float remaining = SecondsRemaining();
    return remaining < float(INT_MAX) ? int(remaining) : INT_MAX;
}

void BattleController::OnMainTankAppeared() {
    myCreationTime = Realtime().Time();
    battleAccomplished = false;
    ProfileInfo::WasInBattle(true);
    ShellPoolManager::PreloadShells();
    if (!BattleConnectManager::Instance->FirstConnect) return;

    firstAppearance = Now::realTime;
    battleAccomplishedTime = myCreationTime + battleDuration;
    roomWasFulled = true;
    if (const auto upgrades = ProfileInfo::InstalledVehicleUpgrades()) ++upgrades->battlesCount;
}

// Starting the clock here is only a safeguard: OnMainTankAppeared has already done it.
void BattleController::OnTankConnected() {
    Dispatcher::Send(EventId::StatisticsChanged);
    if (roomWasFulled || !myVehicle) return;
    roomWasFulled = true;
    // Tells the game server how many seconds the player was in the room before the battle began.
    Http::BattleServer::Instance()->StartTimer(Realtime().Time() - GameManager::MyJoinRoomTime());
}

// ---- More time for gold

// The battle's duration never changes. Prolonging it sets the clock back.
void BattleController::ProlongGameForMoney() {
    const int paid = currentProlongPrice;
    currentProlongPrice = int(float(paid) * GameManager::PROLONG_PRICE_INCREASE_RATIO);
    timeInBattleEngine -= GameData::ProlongTimeAddition;
    timeInBattleNet -= GameData::ProlongTimeAddition;
    GoldRush::PlayerStake(paid / 2);  // half of what prolonging costs goes into the pot
    Dispatcher::Send(EventId::GameProlonged);
}

// A player who has lost the connection in this battle gets no free time, but may still be offered more for gold.
void BattleController::ProlongGameForFree(float seconds) {
    constexpr float longest = 10000;  // seconds; no battle lasts that long
    if (BattleConnectManager::Instance->FirstConnect)
        for (float* clock : {&timeInBattleEngine, &timeInBattleNet}) *clock = std::clamp(*clock - seconds, 0.f, longest);
    Dispatcher::Send(EventId::GameProlonged);
}
