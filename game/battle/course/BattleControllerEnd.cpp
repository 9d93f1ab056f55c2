#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

using Disconnect::BattleConnectManager;
constexpr auto ToAll = Dispatcher::EventTargetType::ToAll;

// Each player's battle ends separately: the vehicle disappears for the others, the player leaves the room and then sees the results.
void BattleController::EndBattle(EndBattleCause cause) {
    if (!Instance || Instance->isBattleFinished) return;

    // 1. Remove the vehicle.
    if (myVehicle) {
        Dispatcher::Send(EventId::VehicleExploded, AboutPlayer{myPlayerId}, ToAll);
        myVehicle->IsAvailable(false);
    }
    playerInBattle = false;
    Instance->Enabled(false);
    Instance->NormalDisconnect = true;

    // 2. Tell the others why.
    BattleStatisticsManager::BattleStats()[BattleCounter::PhotonDisconnect] = 0;  // the connection hasn't failed: the player is leaving
    if (cause == EndBattleCause::Inactivity) {
        BattleStatisticsManager::MyVehicleRank = BattleStatisticsManager::rankOfTheInactive;
        Dispatcher::Send(EventId::PlayerKickout, AboutPlayer{myPlayerId}, ToAll);
    } else if (cause == EndBattleCause::Timeouted) {
        battleAccomplished = true;
        Matchmaking::MatchMaker::ForgiveTraps();  // rooms that gave the player no battle may be chosen again
        Dispatcher::Send(EventId::TankOutOfTime, AboutPlayer{myPlayerId}, ToAll);
    }
    Instance->isBattleFinished = true;
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(cause));

    // 3. Leave the room.
    BattleStatisticsManager::SetOtherBattleStats();
    BattleConnectManager::Instance->ForcedDisconnect({Instance, &BattleController::TellResults});
}

std::map<int, Shared<PlayerStat>> BattleController::FinalStat() {
    std::map<int, Shared<PlayerStat>> rows;
    if (const auto& statistics = BattleStatisticsManager::Instance)
        for (const auto& row : statistics->AllVehiclesStatsSorted) rows[row->playerId] = row;
    return rows.empty() ? gameStat : rows;  // there are none if the player leaves early
}

void BattleController::TellResults() {
    if (FinalStat().size() > 1) BattleStatisticsManager::IsEnoughPlayers = true;
    Dispatcher::Send(EventId::BattleLeft);
    Http::BattleServer::Instance()->EndBattle(BattleConnectManager::NORMAL_DISCONNECT_CAUSE);
}

// If connections aren't kept in the background, switching to another application ends the battle. The tutorial goes on, because it has no
// other players and can't be repeated.
void BattleController::WhenPaused(bool paused) {
    constexpr double notAtAll = 0.1;  // seconds
    if (paused && !ProfileInfo::IsBattleTutorial() && (!GameData::AllowBackgroundConnection || Realtime().backgroundTimeout <= notAtAll))
        EndBattle(EndBattleCause::ApplicationPaused);
}

// The connection is lost for good.
void BattleController::OnTroubleDisconnect() {
    playerInBattle = false;
    const auto* cause = BattleConnectManager::Instance->GetStoredValue<DisconnectCause>("DisconnectCause");
    const bool wasAway = cause && *cause == DisconnectCause::InBackground;
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(wasAway ? "AwayForTooLong" : "PhotonDisconnect"));
    Http::BattleServer::Instance()->EndBattle(BattleConnectManager::FAILURE_DISCONNECT_CAUSE, {this, [] { ExitToHangar(false); }});
}

void BattleController::ExitToHangar(bool normalExit) {
    if (!Instance) return;
    BattleStatisticsManager::SetOtherBattleStats();
    if (Realtime().CurrentRoom()) Dispatcher::Send(EventId::VehicleExploded, AboutPlayer{myPlayerId}, ToAll);
    Dispatcher::Send(EventId::OnExitToHangar);
    Instance->NormalDisconnect = normalExit;

    // ForcedDisconnect tells the master that this player leaves on purpose, so no place is kept for them. A leaving master also writes
    // their own number into the room's properties, where the next master reads it.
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

// Called on the way to the hangar. In the frame in which players leave the room, they still have a vehicle. Players who come from the final
// table have none any more, but by then nobody asks for this value.
void BattleController::CheckIfBattleAccomplished() {
    constexpr double tolerance = 0.1;  // seconds
    battleAccomplished = myVehicle && Realtime().Time() >= battleAccomplishedTime - tolerance;
}
