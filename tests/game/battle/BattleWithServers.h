#pragma once

#include "tests/game/battle/BattleScene.h"
#include "tests/game/link/TestServer.h"
#include "tests/net/RoomFixture.h"

// Frames run as fast as they go, messages between processes take their time.
template <class Condition>
bool InBattle(const Condition& isSo, std::initializer_list<RealtimeClient*> others = {}) {
    return Until(others, [&] {
        BattleFrame();
        return isSo();
    });
}

struct BattleWithServers : TestServer, BattleScene {
    using TestServer::log;

    BattleWithServers() {
        answers["/battle/start"] = {R"({"status": 1, "battleId": 5, "bots": {"names": [{"name": "Carl", "countryCode": "de"}]}})"};
        answers["/battle/events"] = {R"({"status": 1})"};
        answers["/player/log"] = {R"({"status": 1})"};
        Realtime().regions = {rooms.region};
        GameData::reconnectTimeout = 3600;  // the frames' time runs far ahead of the network's
    }
    void TearDown() override { Realtime().Disconnect(); }  // while those who hear of it are there

    // The player makes the room, and the other joins it.
    void BeginWith(TestClient& other) {
        other.applicationId = "Drovane";
        Load();
        ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
        other.Connect(GameManager::NetRoomVersion());
        ASSERT_TRUE(InBattle([&] { return other.IsInLobby() && !other.RoomList().empty() && other.RoomList()[0].open; }, {&other}));
        other.JoinRoom(Realtime().CurrentRoom()->name);
        ASSERT_TRUE(InBattle([&] { return other.CurrentRoom() && Realtime().CurrentRoom()->players.size() == 2; }, {&other}));
    }

    ServerProcess rooms;
};
