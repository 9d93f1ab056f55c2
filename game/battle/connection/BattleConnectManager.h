#pragma once

#include <any>
#include <map>
#include <set>
#include <string>

#include "engine/math/Pose.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/connection/RoomGuard.h"
#include "game/battle/course/PlayerStat.h"
#include "game/battle/course/TankData.h"

namespace Disconnect {
// Manages a battle's connection: passes on what the room server reports, reconnects after a lost connection and, on the master, keeps the
// places in the room of players who have lost the connection. It wakes before the other parts of the battle, which register with it.
class BattleConnectManager : public Component, public RealtimeListener {
public:
    // InRoom: the player has no vehicle yet. ReconnectNeeded: another attempt is due. Reconnecting: an attempt is under way. CannotConnect:
    // no more attempts. WaitingMasterResponse, then ForcedDisconnect: the player leaves on purpose.
    INNER_ENUM(CatcherState, Sleep, InBattle, InRoom, Connected, Reconnecting, ReconnectNeeded, CannotConnect, WaitingMasterResponse,
               ForcedDisconnect)

    // How a battle ended, for Http::BattleServer::EndBattle.
    static constexpr const char *NORMAL_DISCONNECT_CAUSE = "NormalDisconnectForUserRequest",
                                *FAILURE_DISCONNECT_CAUSE = "FailureDisconnect";
    static constexpr float RECONNECT_DELAY = 0.5f, RECONNECT_REPEAT_INTERVAL = 2;  // seconds: once after the loss, then before each attempt
    static constexpr float MAX_MASTER_RESPONSE_WAITING = 3;  // seconds that a leaving player waits for the master's answer
    static constexpr int frameOrder = -1;                    // spare: nothing depends on it

    static inline Ref<BattleConnectManager> Instance;

    static bool IsMasterClient() { return Realtime().IsMaster() && Realtime().IsConnected(); }
    static int GetNextMasterId();  // -1 if nobody else is there

    // Objects whose components are notified of what the room server reports.
    static void AddNetMessageTarget(const Ref<SceneObject>& target);
    static void RemoveNetMessageTarget(const Ref<SceneObject>& target);
    static void ClearNetMessageTargets();

    static bool IsEnabled();  // whether players may come back after a lost connection
    bool InBattle() const { return state == CatcherState::InBattle; }
    bool HasGivenUp() const { return state == CatcherState::CannotConnect; }  // the way back to the hangar has begun
    bool FirstConnect = true;                                                 // false once the connection was lost

    // Leaves on purpose, after telling the master. Then the callback runs.
    void ForcedDisconnect(Handler<> callback = {});

    // The player's state when the connection dropped.
    std::string LastRoomName;  // empty until the player's vehicle has appeared
    std::string LastRoomKey;   // recreates that room if it is gone; from the room server, so a hostile master can't write it
    Pose MyLastPose;
    Shared<TankData> MyLastTankData;
    Shared<PlayerStat> MyLastPlayerStat;
    bool RespawnAfterReconnect = false;  // the vehicle was destroyed, so it comes back at a spawn point

    // For a room that is recreated in place of a lost one: the places of the other players, who may have lost the room, too.
    std::vector<PlayerDisconnectInfo> PlacesOfOthers() const;

    // Values that survive a reconnection. GetStoredValue returns null for an unknown name or another type.
    template <class T>
    void StoreValue(const std::string& name, T value) {
        storeForReconnect[name] = std::move(value);
    }
    template <class T>
    const T* GetStoredValue(const std::string& name) const {
        const auto found = storeForReconnect.find(name);
        return found == storeForReconnect.end() ? nullptr : std::any_cast<T>(&found->second);
    }

    const PlayerDisconnectInfo* GetDisconnectInfoForPlayer(int profileId) const;  // null if no place is kept for this player
    int LastMasterId = 0;  // the last master who left on purpose: no place is kept for this player

    void WhenWoken() override;
    void EachFrame() override { RoomGuard::PutBack(); }  // restores room properties that others had no right to change
    void WhenDestroyed() override { RoomGuard::End(); }
    void WhenQuitting() override;

    void Connected() override;
    void ConnectingFailed(DisconnectCause cause) override;
    void ConnectionFailed(DisconnectCause cause) override;
    void Disconnected() override;
    void RoomListUpdated() override;
    void RoomCreated() override;
    void RoomJoined() override;
    void JoinFailed(const std::string& reason) override;
    void LeftRoom() override;
    void PlayerJoined(const RoomPlayer& player) override;
    void PlayerLeft(const RoomPlayer& player) override;
    void MasterChanged(const RoomPlayer& player) override;

    // Spare: nothing calls these.
    static constexpr float RECONNECT_TIMEOUT = 45;  // GameData::reconnectTimeout is used instead
    bool Reconnecting() const { return state == CatcherState::Reconnecting || state == CatcherState::ReconnectNeeded; }

private:
    void OnMainTankAppeared();
    void OnImMaster();  // this and the next are in BattleConnectManagerPlaces.cpp
    void OnTankConnected(int playerId);
    void OnDisconnectRequest(int playerId);
    void OnMasterDisconnectResponse();

    Routine Reconnect();
    Routine DisconnectForced(Handler<> callback);
    void ToHangar(const std::string& cause);
    void EndWithTrouble();

    // The places that the master keeps for others: the room's busy list. These are in BattleConnectManagerPlaces.cpp.
    void CatchOthersDisconnect(const TankData& data);
    Routine CheckBusyList();  // drops places whose time is up
    void KeepPlaces(std::vector<PlayerDisconnectInfo> list);
    void FillDisconnectDictionary(const std::vector<PlayerDisconnectInfo>& list);

    CatcherState state = CatcherState::Sleep;
    int playersCount = 0;            // in the room, this player included; still known once the connection is lost
    std::set<int> normalDisconnect;  // ids of players who announced that they are leaving
    std::map<std::string, std::any> storeForReconnect;
    std::vector<PlayerDisconnectInfo> others;                  // the players who were here when the connection was lost
    std::map<int, PlayerDisconnectInfo> disconnectDictionary;  // places that are kept, by profile id
    Routine reconnecting;
};
}
