#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/hud/panels/StatTable.h"
#include "game/hud/panels/TopPanelValues.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/startup/MessageBox.h"
#include "game/vehicles/base/VehicleController.h"

using Disconnect::BattleConnectManager;
constexpr auto ToAll = Dispatcher::EventTargetType::ToAll;

// Each player's battle ends by itself: his vehicle leaves the others, he leaves the room, then sees how it went.
void BattleController::EndBattle(EndBattleCause cause) {
    if (!Instance || Instance->isBattleFinished) return;

    // 1. The vehicle goes.
    if (myVehicle) {
        Dispatcher::Send(EventId::VehicleExploded, AboutPlayer{myPlayerId}, ToAll);
        myVehicle->IsAvailable(false);
    }
    playerInBattle = false;
    Instance->Enabled(false);
    Instance->NormalDisconnect = true;
    TopPanelValues::ShowCriticalTime(false);

    // 2. The others learn why.
    BattleStatisticsManager::BattleStats()["PhotonDisconnect"] = 0;  // the connection hasn't failed: he leaves
    if (cause == EndBattleCause::Inactivity) {
        constexpr int rankOfTheInactive = 101;  // which stands for no place
        StatTable::MyVehicleRank = rankOfTheInactive;
        Dispatcher::Send(EventId::PlayerKickout, AboutPlayer{myPlayerId}, ToAll);
    } else if (cause == EndBattleCause::Timeouted) {
        battleAccomplished = true;
        Matchmaking::MatchMaker::ForgiveTraps();  // he may be led to rooms again that had given him no battle
        Dispatcher::Send(EventId::TankOutOfTime, AboutPlayer{myPlayerId}, ToAll);
    }
    Instance->isBattleFinished = true;
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(cause));

    // 3. Away.
    BattleStatisticsManager::SetOtherBattleStats();
    BattleConnectManager::Instance->ForcedDisconnect({Instance, &BattleController::ShowFinalTable});
}

void BattleController::ShowFinalTable() {
    std::map<int, Shared<PlayerStat>> rows;  // of all who took part, also of those who have gone; empty when he leaves early
    if (const auto& statistics = BattleStatisticsManager::Instance)
        for (const auto& row : statistics->AllVehiclesStatsSorted) rows[row->playerId] = row;
    StatTable::Show(rows.empty() ? gameStat : rows, StatTable::TableState::BattleEnd);
    Http::Manager::BattleServer()->EndBattle(BattleConnectManager::NORMAL_DISCONNECT_CAUSE);
    if (const auto& camera = BattleCamera::Instance) camera->ReturnToStart();
}

// Where the connection isn't kept meanwhile, whoever looks at another application ends his battle. His training goes on: it has no other
// players, and can't be repeated.
void BattleController::WhenPaused(bool paused) {
    constexpr double notAtAll = 0.1;  // seconds
    if (paused && !ProfileInfo::IsBattleTutorial() && (!GameData::AllowBackgroundConnection() || Realtime().backgroundTimeout <= notAtAll))
        EndBattle(EndBattleCause::ApplicationPaused);
}

// The connection is lost for good.
void BattleController::OnTroubleDisconnect() {
    playerInBattle = false;
    const auto* cause = BattleConnectManager::Instance->GetStoredValue<DisconnectCause>("DisconnectCause");
    const bool wasAway = cause && *cause == DisconnectCause::InBackground;
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(wasAway ? "AwayForTooLong" : "PhotonDisconnect"));
    Http::Manager::BattleServer()->EndBattle(BattleConnectManager::FAILURE_DISCONNECT_CAUSE, {this, [] { ExitToHangar(false); }});
}

void BattleController::ExitToHangar(bool normalExit) {
    if (!Instance) return;
    BattleStatisticsManager::SetOtherBattleStats();
    if (Realtime().CurrentRoom()) Dispatcher::Send(EventId::VehicleExploded, AboutPlayer{myPlayerId}, ToAll);
    Dispatcher::Send(EventId::OnExitToHangar);
    Instance->NormalDisconnect = normalExit;

    // Who leaves on purpose tells the master, who then keeps no place for him. The master himself tells the room, where the next one reads
    // it.
    if (normalExit && BattleConnectManager::IsMasterClient()) Realtime().SetRoomProperties({{RoomKey::lastMaster, myPlayerId}});
    if (Realtime().IsConnected())
        BattleConnectManager::Instance->ForcedDisconnect(&BattleController::ExitToHangarAfterDisconnect);
    else
        ExitToHangarAfterDisconnect();
}

void BattleController::ExitToHangarAfterDisconnect() {
    if (Instance) Instance->CheckIfBattleAccomplished();
    GameManager::ReturnToHangar();
}

// On the way to the hangar. He still has his vehicle in the frame in which he leaves the room; who comes from the final table has none,
// and nobody asks about his battle any more.
void BattleController::CheckIfBattleAccomplished() {
    constexpr double tolerance = 0.1;  // seconds
    battleAccomplished = myVehicle && Realtime().Time() >= battleAccomplishedTime - tolerance;
}

// The same button shows the table and hides it, but not one that shows by itself at the end or after his death.
void BattleController::ShowStatTable() {
    using State = StatTable::TableState;
    const State state = StatTable::State();
    if (!StatTable::OnScreen())
        StatTable::Show(gameStat, State::Quit);  // with a button to leave the battle
    else if (state != State::BattleEnd && state != State::ExitWaiting && state != State::AfterDeath)
        StatTable::Hide();
}
