#include "game/battle/connection/BattleConnectManager.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/rooms/Rooms.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/LostBattle.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/report/BattleServer.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/Refusals.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/controls/Input.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/peers/Peer.h"
#include "game/vehicles/base/VehicleController.h"

using Disconnect::BattleConnectManager;

SCENE_CLASS(BattleConnectManager, Component)

void BattleConnectManager::WhenWoken() {
    Instance = this;
    RoomGuard::End();
    ClearNetMessageTargets();
    AddNetMessageTarget(&object);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &BattleConnectManager::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::NowImMaster, this, &BattleConnectManager::OnImMaster);
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &BattleConnectManager::OnTankConnected);
    Dispatcher::Subscribe(EventId::NormalDisconnectNotice, this, &BattleConnectManager::OnDisconnectRequest);
    Dispatcher::Subscribe(EventId::MasterDisconnectAnswer, this, &BattleConnectManager::OnMasterDisconnectResponse);
}

void BattleConnectManager::WhenQuitting() {
    reconnecting.Stop();
    state = CatcherState::ForcedDisconnect;  // so that the end of the connection doesn't start a reconnection
}

void BattleConnectManager::AddNetMessageTarget(const Ref<SceneObject>& target) {
    Rooms::AddTarget(target);
}
void BattleConnectManager::RemoveNetMessageTarget(const Ref<SceneObject>& target) {
    Rooms::RemoveTarget(target);
}
void BattleConnectManager::ClearNetMessageTargets() {
    Rooms::ClearTargets();
}

// The room server makes the player with the lowest number the next master.
int BattleConnectManager::GetNextMasterId() {
    if (const Room* room = Realtime().CurrentRoom())
        for (const auto& [number, player] : room->players)
            if (!player.isLocal) return number;
    return -1;
}

bool BattleConnectManager::IsEnabled() {
    return GameData::isReconnectEnabled && !Realtime().OfflineMode();
}

// ---- What the room server reports

void BattleConnectManager::Connected() {
    state = CatcherState::Connected;
}

void BattleConnectManager::RoomListUpdated() {
    Dispatcher::Send(EventId::NetRoomListReceived);
}

// RoomJoined follows and calls RoomGuard::Begin, too. But the listeners of NowImMaster already read the new room's properties, and get them
// from RoomGuard.
void BattleConnectManager::RoomCreated() {
    RoomGuard::Begin();
    Dispatcher::Send(EventId::NowImMaster, EventInfo_B(/*hasMadeRoom=*/true));
}

// What is known of other players belongs to the last room, and so do their numbers. So all of it is forgotten.
void BattleConnectManager::RoomJoined() {
    normalDisconnect.clear();
    storeForReconnect.erase("DisconnectCause");  // the player is back
    LastMasterId = 0;
    Peer::Forget();
    state = CatcherState::InRoom;
    RoomGuard::Begin();
    LastRoomKey = RoomProperties::Here().Key();
    Dispatcher::Send(EventId::NetJoinedRoom);
}

void BattleConnectManager::MasterChanged(const RoomPlayer& player) {
    Peers::Lives::MasterChanged();
    if (player.isLocal) Dispatcher::Send(EventId::NowImMaster, EventInfo_B(/*hasMadeRoom=*/false));
}

void BattleConnectManager::PlayerJoined(const RoomPlayer& player) {
    Peer::Entered(player.number);
    playersCount = int(Realtime().CurrentRoom()->players.size());
    Dispatcher::Send(EventId::NewPlayerConnected, AboutPlayer{player.number});
}

void BattleConnectManager::PlayerLeft(const RoomPlayer& player) {
    Peer::Left(player.number);
    playersCount = int(Realtime().CurrentRoom()->players.size());
    if (IsEnabled()) {
        const auto data = BattleController::vehicleData.find(player.number);
        if (data == BattleController::vehicleData.end()) return;  // this player never entered the battle
        CatchOthersDisconnect(*data->second);
    }
    Dispatcher::Send(EventId::PlayerDisconnected, AboutPlayer{player.number});  // spare: nobody listens to it
}

void BattleConnectManager::LeftRoom() {
    if (state == CatcherState::ForcedDisconnect) LostBattle::Forget();
    Dispatcher::Send(EventId::LeftRoom);
}

// The connection was never made.
void BattleConnectManager::ConnectingFailed(DisconnectCause cause) {
    if (state == CatcherState::Reconnecting) {
        state = CatcherState::ReconnectNeeded;
        return;
    }
    DT::LogError("Connecting to the battle service failed ({0}), back to the hangar", ToString(cause));
    ToHangar(ToString(cause));
}

// An open connection broke. Disconnected is called next.
void BattleConnectManager::ConnectionFailed(DisconnectCause cause) {
    StoreValue("DisconnectCause", cause);
    BattleStatisticsManager::BattleStats()[BattleCounter::PhotonDisconnect] = 1;
    Http::Manager::ReportStats("battle", "ConnectionFail",
                               {{"tankId", std::to_string(ProfileInfo::currentVehicle)}, {"DisconnectCause", ToString(cause)}});
}

void BattleConnectManager::JoinFailed(const std::string&) {
    const bool triesAnother = GameManager::Instance && GameManager::Instance->MayTryAnotherRoom();
    if (FirstConnect || triesAnother) Dispatcher::Send(EventId::JoinRoomFailed);
    if (triesAnother) return;
    ToHangar("RoomWasDestroyedWhileReconnecting");  // the reports use this name even for the first attempt
    if (!FirstConnect) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("NoRoomForReconnect"));
}

// ---- A lost connection

void BattleConnectManager::Disconnected() {
    // Players don't return to a room that they had to themselves.
    const bool comesBack = IsEnabled() && state != CatcherState::ForcedDisconnect && playersCount > 1;
    if (comesBack && reconnecting.Running()) {  // lost again while reconnecting: the routine continues until its timeout
        if (!HasGivenUp()) state = CatcherState::ReconnectNeeded;
        return;
    }
    const auto vehicle = BattleController::MyVehicle();
    const bool wasInBattle = state == CatcherState::InBattle && vehicle;
    const bool isBarelyBack = state == CatcherState::InRoom && !FirstConnect && !vehicle;  // what step 1 saved before is still valid
    if (!comesBack || (!wasInBattle && !isBarelyBack)) return EndWithTrouble();

    // 1. Save the player's vehicle, where it is, and who else is in the room.
    if (vehicle) {
        MyLastPose = vehicle->object.World();
        MyLastTankData = vehicle->data;
        MyLastPlayerStat = vehicle->statistics;
        RespawnAfterReconnect = !vehicle->IsAvailable() || vehicle->IsCrashing();
        if (RespawnAfterReconnect) MyLastTankData->armor = MyLastTankData->maxArmor;
        others = RoomProperties::Here().BusyList();
        for (const auto& [number, data] : BattleController::vehicleData)
            if (data != MyLastTankData && !PlayerIds::IsBotId(number))
                others.push_back({.InnerId = data->profileId, .TeamId = data->teamId});
    }

    // 2. All listeners forget this room; reconnecting rebuilds the battle.
    CancelCalls();
    StopRoutines();
    Dispatcher::Send(EventId::BeforeReconnecting);
    reconnecting = Run(Reconnect());
}

void BattleConnectManager::EndWithTrouble() {
    const auto& battle = BattleController::Instance;
    if (battle && battle->NormalDisconnect) return;
    CancelCalls();
    StopRoutines();
    Dispatcher::Send(EventId::NetDisconnectWithCause, EventInfo_S("Disconnect due to communication problems"));
    Dispatcher::Send(EventId::TroubleDisconnect);
}

// When the room list arrives, the player returns to the room, and the first spawn runs again.
Routine BattleConnectManager::Reconnect() {
    MessageBox::Show(MessageBox::Type::Hard, Localizer::GetText("PhotonReconnect"));
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    const Finally endWaiting{[] {  // even if the player leaves meanwhile: players can't close this message
        MessageBox::HideHardMessage();
        BravikSplashScreen::SetActiveWaitingIndicator(false);
    }};
    FirstConnect = false;
    state = CatcherState::ReconnectNeeded;
    co_await Seconds(RECONNECT_DELAY);

    for (const double start = Now::time; state != CatcherState::InBattle && state != CatcherState::InRoom; co_await NextFrame) {
        if (HasGivenUp()) co_return;
        const bool isTooLate = Now::time - start > GameData::reconnectTimeout;
        const bool isCancelled = state == CatcherState::Reconnecting && Bravik::Input::GetButtonDown("Back");
        if (isTooLate || isCancelled) {
            ToHangar(isTooLate ? "Reconnection failed" : "Reconnection cancelled");
            co_return;
        }
        if (state != CatcherState::ReconnectNeeded) continue;
        co_await Seconds(RECONNECT_REPEAT_INTERVAL);
        state = CatcherState::Reconnecting;
        Realtime().Connect(GameManager::NetRoomVersion());
    }
}

void BattleConnectManager::ToHangar(const std::string& cause) {
    state = CatcherState::CannotConnect;
    MessageBox::HideHardMessage();
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("NTPConnectionError"));
    BattleStatisticsManager::BattleStats()[BattleCounter::ConnectionFailed] = 1;
    BattleStatisticsManager::BattleStats()[BattleCounter::PhotonDisconnect] = 1;
    Http::BattleServer::Instance()->EndBattle(cause);
    GameManager::ReturnToHangar();
    Dispatcher::Send(EventId::NetDisconnectWithCause, EventInfo_S(cause));
}

// ---- Leaving on purpose

void BattleConnectManager::ForcedDisconnect(Handler<> callback) {
    reconnecting.Stop();
    Run(DisconnectForced(callback));
}

// A player who leaves tells the master, and a master tells the next one. So no place is kept for them.
Routine BattleConnectManager::DisconnectForced(Handler<> callback) {
    if (Realtime().CurrentRoom()) {
        state = CatcherState::WaitingMasterResponse;
        const AboutPlayer me{Realtime().LocalPlayerNumber()};  // the connection's number, because there may be no vehicle yet
        const int next = GetNextMasterId();
        if (IsMasterClient() && next != -1)
            Dispatcher::Send(EventId::NormalDisconnectNotice, me, Dispatcher::EventTargetType::ToSpecific, next);
        else
            Dispatcher::Send(EventId::NormalDisconnectNotice, me, Dispatcher::EventTargetType::ToMaster);
        const double latest = Now::time + MAX_MASTER_RESPONSE_WAITING;
        while (state != CatcherState::ForcedDisconnect && Now::time < latest) co_await NextFrame;
    }
    state = CatcherState::ForcedDisconnect;
    Realtime().Disconnect();
    callback();
}

void BattleConnectManager::OnDisconnectRequest(int playerId) {
    if (!BattleController::Vehicle(playerId)) return;  // a player without a vehicle has no place to keep
    normalDisconnect.insert(playerId);
    Dispatcher::Send(EventId::MasterDisconnectAnswer, Dispatcher::EventTargetType::ToSpecific, playerId);
}

// Any player can send this. Accepted unasked, it would stop the battle's clock and prevent a reconnection.
void BattleConnectManager::OnMasterDisconnectResponse() {
    if (state == CatcherState::WaitingMasterResponse) state = CatcherState::ForcedDisconnect;
}

void BattleConnectManager::OnMainTankAppeared() {
    const Room* room = Realtime().CurrentRoom();
    if (!room) return;
    state = CatcherState::InBattle;
    LastRoomName = room->name;
    playersCount = int(room->players.size());
}
