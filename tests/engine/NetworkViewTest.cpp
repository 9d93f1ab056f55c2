#include "engine/device/Log.h"
#include "engine/device/ServerSettings.h"
#include "engine/host/Host.h"
#include "engine/objects/Frame.h"
#include "engine/rooms/NetworkPose.h"
#include "engine/rooms/Rooms.h"
#include "tests/net/RoomFixture.h"

namespace {
struct Tank : Component {
    std::string told;
    void WhenWoken() override {
        object.Get<NetworkView>()->Answer("Respawn", this, &Tank::Respawn);
        object.Get<NetworkView>()->Answer("Shoot", this, &Tank::Shoot);
    }
    void Respawn(Vec3 position, const std::string& name) { told += "respawn " + std::to_string(int(position.x)) + name + ' '; }
    void Shoot(int damage, CallInfo info) { told += "shot " + std::to_string(damage) + " by " + std::to_string(info.sender) + ' '; }
};

struct Battle : Component, RealtimeListener {
    std::string told;
    void RoomJoined() override { told += "joined "; }
    void EventRaised(uint8_t code, const NetValue& content, CallInfo) override { told += "event " + content.ToString() + ' '; }
    void LeftRoom() override { told += "left "; }
    void Disconnected() override { told += "disconnected with " + std::to_string(NetworkView::All().size()) + " objects "; }
};

Ref<SceneObject> Build(ViewId id) {
    auto object = SceneObject::Create("Tank");
    object->Add<NetworkView>()->Id(id);
    object->Add<Tank>();
    return object;
}

// The program's own client, with a scene, and another player's, without one.
struct NetworkViewTest : testing::Test {
    ServerProcess server;
    TestClient other{server.region};
    Ref<Battle> battle;
    Ref<NetworkView> controller;  // part of the scene
    Log::Record log;

    void SetUp() override {
        Rooms::Start();
        RealtimeClient& own = Realtime();
        own.regions = {server.region};
        own.applicationId = "tanks";

        battle = SceneObject::Create("Battle")->Add<Battle>();
        Rooms::AddTarget(&battle->object);
        controller = SceneObject::Create("Controller")->Add<NetworkView>();
        controller->Id(1);

        Create(other);  // becomes the room's player 1, so the own client is player 2
        own.Connect("v1");
        ASSERT_TRUE(Frames([&] { return own.IsInLobby() && own.RoomList().size() == 1; }));
        own.JoinRoom(own.RoomList()[0].name);
        ASSERT_TRUE(Frames([&] { return own.CurrentRoom() && other.CurrentRoom()->players.size() == 2; }));
    }
    void TearDown() override {
        Realtime().Disconnect();
        Frame::DestroyEverything();
    }

    bool Frames(const std::function<bool()>& condition) {
        return Until({&other}, [&] {
            Host::NetworkStage();
            StepFrame();
            return condition();
        });
    }
};
}

TEST_F(NetworkViewTest, CallsAndStatesReachTheSameObjectElsewhere) {
    // 1. A call finds its method by name, and its arguments must have exactly the types that the method takes.
    const ViewId id = other.AllocateViewId();
    const auto tank = Build(id);
    other.Call(id, "Respawn", {Vec3{5, 0, 0}, "Anna"});
    other.Call(id, "Shoot", {"seven"});
    other.Call(id, "Shoot", {1, 2});
    other.Call(id, "Explode", {});
    other.Call(other.AllocateViewId(), "Shoot", {7});
    other.Call(id, "Shoot", {7});
    ASSERT_TRUE(Frames([&] { return tank->Get<Tank>()->told.ends_with("by 1 "); }));
    EXPECT_EQ(tank->Get<Tank>()->told, "respawn 5Anna shot 7 by 1 ");
    for (const char* failure :
         {"expected int, got \"seven\"", "expected 1 arguments, got 2", "does not answer to Explode", "unknown network object"})
        EXPECT_TRUE(log.Has(Log::Level::Warning, failure) || log.Has(Log::Level::Error, failure)) << failure;

    // 2. Calls made here run here at once. States of objects made here reach the other player, whose own states move their copies here.
    const auto own = Build(Realtime().AllocateViewId());
    own->Add<NetworkPose>();
    own->Position({1, 2, 3});
    own->Get<NetworkView>()->Call("Shoot", {3});
    EXPECT_EQ(own->Get<Tank>()->told, "shot 3 by 2 ");
    tank->Add<NetworkPose>();
    ASSERT_TRUE(Frames([&] {
        other.SendState(id, {NetValue(NetValue::Array{Vec3{90, 9, 9}, Quat{}})});
        return tank->Position() == Vec3{90, 9, 9} && other.states.contains(own->Get<NetworkView>()->Id());
    }));
    const NetValue::Array state = other.states.at(own->Get<NetworkView>()->Id()).second.at(0).As<NetValue::Array>();
    EXPECT_EQ(state.at(0).As<Vec3>(), (Vec3{1, 2, 3}));
}

TEST_F(NetworkViewTest, ObjectsEndWithThePlayersWhoMadeThem) {
    Realtime().DeliverEvent(/*code=*/2, "bot", /*sender=*/0);  // `battle` records every event, for step 3

    // 1. Objects that were destroyed for everybody before this player had built them.
    const ViewId early = other.AllocateSceneViewId(), late = other.AllocateSceneViewId(), theirs = other.AllocateViewId();
    const auto standing = Build(late), vehicle = Build(theirs);
    other.DestroyView(early);
    other.DestroyView(controller->Id());
    other.DestroyView(late);
    ASSERT_TRUE(Frames([&] { return !standing; }));
    const auto ghost = Build(early);
    StepFrame();
    EXPECT_FALSE(ghost);
    EXPECT_TRUE(controller) << "not even the master takes a part of the scene away";

    // 2. A player leaves. Their objects go, even one that is built here only afterwards. The room's objects get a new owner.
    const auto bot = Build(other.AllocateSceneViewId());
    EXPECT_FALSE(bot->Get<NetworkView>()->IsMine());
    const ViewId loading = other.AllocateViewId();
    other.Disconnect();
    ASSERT_TRUE(Frames([&] { return Realtime().IsMaster(); }));
    StepFrame();
    EXPECT_FALSE(vehicle);
    EXPECT_TRUE(bot->Get<NetworkView>()->IsMine());
    const auto orphan = Build(loading);
    StepFrame();
    EXPECT_FALSE(orphan);

    // 3. This player disconnects. The listeners hear of it before the room's objects go. The scene's own parts stay.
    Realtime().Disconnect();
    EXPECT_EQ(battle->told, "joined event \"bot\" left disconnected with 2 objects ") << "the bot and the scene's controller";
    StepFrame();
    EXPECT_FALSE(bot);
    EXPECT_TRUE(controller);
}
