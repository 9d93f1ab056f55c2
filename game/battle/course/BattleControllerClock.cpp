#include <climits>
#include <cmath>

#include "engine/objects/SceneObject.h"
#include "game/battle/bonuses/GoldRush.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/controls/Input.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hud/chat/BattleChatCommands.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/hud/panels/StatTable.h"
#include "game/hud/panels/TopPanelValues.h"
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
    HandleBackButton();
    AdvanceClock();
    if (timeInBattleNet >= battleDuration && playerInBattle) return EndBattle(EndBattleCause::Timeouted);
    OfferProlongation();
}

void BattleController::HandleBackButton() {
    if (!Bravik::Input::GetButtonDown("Back") || MessageBox::IsShown()) return;
    if (BattleSettings::OnScreen())
        BattleSettings::SetActive(false);
    else if (BattleChatCommands::OnScreen())
        BattleChatCommands::Instance->Hide();
    else if (!StatTable::OnScreen() && myVehicle)                // an open table closes itself
        StatTable::Show(gameStat, StatTable::TableState::Quit);  // with the button to leave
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
    return before > 0 && std::abs(now - before) <= GameData::reconnectTimeout ? static_cast<float>(now - before) : 0;
}

// The tutorial's battle has no end.
int BattleController::TimeRemaining() {
    const float remaining = battleDuration - TimeInBattleNet();
    return remaining < static_cast<float>(INT_MAX) ? static_cast<int>(remaining) : INT_MAX;
}

void BattleController::OnMainTankAppeared() {
    myCreationTime = Realtime().Time();
    battleAccomplished = false;
    ProfileInfo::WasInBattle(true);
    ShellPoolManager::PreloadShells();
    if (!BattleConnectManager::Instance->FirstConnect) return;

    battleAccomplishedTime = myCreationTime + battleDuration;
    roomWasFulled = true;
    if (const auto upgrades = ProfileInfo::InstalledVehicleUpgrades()) ++upgrades->battlesCount;
}

// Starting the clock here is only a safeguard: OnMainTankAppeared has already done it.
void BattleController::OnTankConnected() {
    Dispatcher::Send(EventId::StatisticsChanged);
    if (roomWasFulled || !myVehicle) return;
    roomWasFulled = true;
    // Tells the game server how many seconds after the player joined the battle has begun.
    Http::BattleServer::Instance()->StartTimer(Realtime().Time() - GameManager::MyJoinRoomTime());
}

// ---- More time for gold

bool BattleController::CanProlong(int price) {
    return ProfileInfo::CanBuy(ProfileInfo::Price::Gold(price));
}

// The offer is made once, when the time that is left falls to `ProlongTimeShow`. New gold or a prolongation makes another one possible.
void BattleController::OfferProlongation() {
    constexpr float tooLate = 3;  // seconds before the end
    const float remaining = battleDuration - timeInBattleNet;
    if (!myVehicle) return;
    if (remaining < tooLate) {
        if (TopPanelValues::CriticalTime()) TopPanelValues::ShowCriticalTime(false);
        return;
    }
    if (!mayShowCriticalTime || !GameData::IsProlongTimeEnabled || remaining > GameData::ProlongTimeShow ||
        StatTable::State() == StatTable::TableState::ExitWaiting)
        return;
    mayShowCriticalTime = false;
    // A battle with double experience can't be prolonged.
    if (CanProlong(currentProlongPrice) && !myVehicle->DoubleExperience()) TopPanelValues::ShowCriticalTime(true, currentProlongPrice);
}

// The battle's duration never changes. Prolonging it sets the clock back.
void BattleController::ProlongGameForMoney() {
    const int paid = currentProlongPrice;
    currentProlongPrice = static_cast<int>(static_cast<float>(paid) * GameManager::PROLONG_PRICE_INCREASE_RATIO);
    timeInBattleEngine -= GameData::ProlongTimeAddition;
    timeInBattleNet -= GameData::ProlongTimeAddition;
    GoldRush::PlayerStake(paid / 2);  // half of what prolonging costs goes into the pot
    Prolonged();
}

// A player who has lost the connection in this battle gets no free time, but may still be offered more for gold.
void BattleController::ProlongGameForFree(float seconds) {
    constexpr float longest = 10000;  // seconds; no battle lasts that long
    if (BattleConnectManager::Instance->FirstConnect)
        for (float* clock : {&timeInBattleEngine, &timeInBattleNet}) *clock = std::clamp(*clock - seconds, 0.f, longest);
    Prolonged();
}

void BattleController::Prolonged() {
    mayShowCriticalTime = CanProlong(currentProlongPrice);
    Dispatcher::Send(EventId::GameProlonged);
}

void BattleController::OnGoldAcquired() {
    if (!TopPanelValues::CriticalTime()) mayShowCriticalTime = CanProlong(currentProlongPrice);
}
