#pragma once

#include "game/battle/course/GameDataBattle.h"
#include "harness/BattleScene.h"
#include "tests/game/link/TestServer.h"
#include "tests/net/RoomFixture.h"

// Steps the battle until the condition holds. Returns false after half a minute of real time, which messages between processes need.
template <class Condition>
bool InBattle(const Condition& isSo, std::initializer_list<RealtimeClient*> others = {}) {
    return Until(others, [&] {
        BattleFrame();
        return isSo();
    });
}

// A battle through the room server, with a game server that accepts every report.
struct BattleWithServers : TestServer, BattleScene {
    using TestServer::log;

    BattleWithServers() {
        answers["/battle/start"] = {R"({"status": 1, "battleId": 5, "bots": {"names": [{"name": "Carl", "countryCode": "de"}]}})"};
        answers["/battle/events"] = {R"({"status": 1})"};
        answers["/player/log"] = {R"({"status": 1})"};
        Realtime().regions = {rooms.region};
        GameData::reconnectTimeout = 3600;  // the game's clock runs far ahead of the network's
    }
    void TearDown() override { Realtime().Disconnect(); }  // while its listeners still exist

    // The player makes the room, and `other` joins it.
    void BeginWith(TestClient& other) {
        other.applicationId = "Drovane";  // the edition: players of different ones never meet
        Load();
        ASSERT_TRUE(InBattle([] { return BattleController::PlayerInBattle(); }));
        other.Connect(GameManager::NetRoomVersion());
        ASSERT_TRUE(InBattle([&] { return other.IsInLobby() && !other.RoomList().empty() && other.RoomList()[0].open; }, {&other}));
        other.JoinRoom(Realtime().CurrentRoom()->name);
        ASSERT_TRUE(InBattle([&] { return other.CurrentRoom() && Realtime().CurrentRoom()->players.size() == 2; }, {&other}));
    }

    // These send what another player's game would send.
    enum class HeardBy { WhoIsThere, LatecomersToo };
    static ViewId BringVehicle(TestClient& owner, const TankData& vehicle, Vec3 place = {0, 50, 0}, HeardBy heardBy = HeardBy::WhoIsThere,
                               int model = 1) {
        constexpr int noSuperWeapon = 0;
        const ViewId view = owner.AllocateViewId();
        owner.Call(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                   {GameManager::vehicleTemplateName, place, Quat{}, view, vehicle, noSuperWeapon, model},
                   heardBy == HeardBy::LatecomersToo);
        return view;
    }
    static void TellPlace(TestClient& owner, ViewId vehicle, Vec3 place) {
        constexpr bool isAvailable = true;
        constexpr float turretCourse = 0;
        const Vec3 velocity{};
        owner.SendState(vehicle, {NetValue(NetValue::Array{place, Quat{}, velocity, isAvailable, turretCourse})});
    }
    static void SendEvent(TestClient& from, EventId id, EventInfo&& info) {
        // The adapter wants a shared pointer; this one doesn't own `info`.
        from.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, {std::shared_ptr<void>(), &info}});
    }

    ServerProcess rooms;
};
