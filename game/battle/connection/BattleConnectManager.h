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
// Keeps a battle's connection: tells the others what the room server reports, comes back after a lost connection, and on the master
// keeps the places of those who dropped. It wakes before the other parts of the battle.
class BattleConnectManager : public Component, public RealtimeListener {
public:
    INNER_ENUM(CatcherState, Sleep, InBattle, InRoom, Connected, Reconnecting, ReconnectNeeded, CannotConnect, WaitingMasterResponse,
               ForcedDisconnect)

    static constexpr const char *NORMAL_DISCONNECT_CAUSE = "NormalDisconnectForUserRequest",
                                *FAILURE_DISCONNECT_CAUSE = "FailureDisconnect";
    // Seconds.
    static constexpr float RECONNECT_DELAY = 0.5f, RECONNECT_REPEAT_INTERVAL = 2, MAX_MASTER_RESPONSE_WAITING = 3;
    static constexpr int frameOrder = -1;

    static inline Ref<BattleConnectManager> Instance;

    static bool IsMasterClient() { return Realtime().IsMaster() && Realtime().IsConnected(); }
    static int GetNextMasterId();  // -1: nobody else is there

    // Objects whose components hear what the room server reports.
    static void AddNetMessageTarget(const Ref<SceneObject>& target);
    static void RemoveNetMessageTarget(const Ref<SceneObject>& target);
    static void ClearNetMessageTargets();

    static bool IsEnabled();  // whether a dropped player may come back
    bool InBattle() const { return state == CatcherState::InBattle; }
    bool HasGivenUp() const { return state == CatcherState::CannotConnect; }  // the hangar is on its way
    bool FirstConnect = true;                                                 // false once the connection was lost

    // Leaves on purpose: the master learns it first. Then the callback runs.
    void ForcedDisconnect(Handler<> callback = {});

    // How the player was when the connection dropped.
    std::string LastRoomName;  // empty until his vehicle has appeared
    std::string LastRoomKey;   // as the room server gave it: a hostile master can't write it
    Pose MyLastPose;
    Shared<TankData> MyLastTankData;
    Shared<PlayerStat> MyLastPlayerStat;
    bool RespawnAfterReconnect = false;  // he was destroyed, and comes back at a spawn point

    // For a room that is made anew in place of a lost one: the places of those who were there with him. They may have lost it, too.
    std::vector<PlayerDisconnectInfo> PlacesOfOthers() const;

    // Values that outlive a reconnection. GetStoredValue gives a null pointer for an unknown name or another type.
    template <class T>
    void StoreValue(const std::string& name, T value) {
        storeForReconnect[name] = std::move(value);
    }
    template <class T>
    const T* GetStoredValue(const std::string& name) const {
        const auto found = storeForReconnect.find(name);
        return found == storeForReconnect.end() ? nullptr : std::any_cast<T>(&found->second);
    }

    const PlayerDisconnectInfo* GetDisconnectInfoForPlayer(int profileId) const;  // a null pointer: no place is kept for him
    int LastMasterId = 0;                                                         // a master who left on purpose: no place is kept for him

    void WhenWoken() override;
    void EachFrame() override { RoomGuard::PutBack(); }  // what others wrote into the room's properties without a right to it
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
    static constexpr float RECONNECT_TIMEOUT = 45;  // GameData::reconnectTimeout counts
    bool Reconnecting() const { return state == CatcherState::Reconnecting || state == CatcherState::ReconnectNeeded; }

private:
    void OnMainTankAppeared();
    void OnImMaster();  // this and the next: in BattleConnectManagerPlaces.cpp
    void OnTankConnected(int playerId);
    void OnDisconnectRequest(int playerId);
    void OnMasterDisconnectResponse();

    Routine Reconnect();
    Routine DisconnectForced(Handler<> callback);
    void ToHangar(const std::string& cause);
    void EndWithTrouble();

    // The places that the master keeps for others: the room's busy list. In BattleConnectManagerPlaces.cpp.
    void CatchOthersDisconnect(const TankData& data);
    Routine CheckBusyList();  // drops those that were kept long enough
    void KeepPlaces(std::vector<PlayerDisconnectInfo> list);
    void FillDisconnectDictionary(const std::vector<PlayerDisconnectInfo>& list);

    CatcherState state = CatcherState::Sleep;
    int playersCount = 0;
    std::set<int> normalDisconnect;  // player ids of those who said that they would leave
    std::map<std::string, std::any> storeForReconnect;
    std::vector<PlayerDisconnectInfo> others;                  // who were here when the connection was lost
    std::map<int, PlayerDisconnectInfo> disconnectDictionary;  // places that are kept, by profile id
    Routine reconnecting;
};
}
