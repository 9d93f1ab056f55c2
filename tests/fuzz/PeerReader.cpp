#include "engine/rooms/NetworkView.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/course/InstantiationData.h"
#include "game/foundation/events/EventInfo_IE.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/events/NetEventSenders.h"
#include "game/foundation/options/JsonPrefs.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/VehicleController.h"
#include "tests/fuzz/GameReaders.h"
#include "tests/game/battle/BattleScene.h"

// A battle runs, and an input is what the room server passes on from another player in it, who is the master half of the time: the
// message's first byte, and all that follows its sender.
namespace {
constexpr int player = 1, peer = 2, bystander = 3;
constexpr int inputsOfAFrame = 16, inputsOfAVisit = 512, inputsOfABattle = 100'000;
const ViewId peersView = ViewIds::OfPlayer(peer, 1);

template <class Write>
std::string Message(ToClient type, const Write& write) {
    Bytes bytes{static_cast<uint8_t>(type)};
    ByteWriter to(bytes);
    write(to);
    return {bytes.begin(), bytes.end()};
}

std::string Raised(uint8_t code, const NetValue& content) {
    return Message(ToClient::Raised, [&](ByteWriter& to) { to.Byte(code), content.Write(to); });
}

std::string Called(ViewId view, const char* name, const NetValue::Array& arguments) {
    return Message(ToClient::Called, [&](ByteWriter& to) { to.Int32(view), to.Text(name), NetValue(arguments).Write(to); });
}

std::string Properties(ToClient type, const NetValue::Table& changed) {
    return Message(type, [&](ByteWriter& to) { NetValue(changed).Write(to); });
}

void FromServer(const std::string& message) {
    Realtime().Receive(Bytes(message.begin(), message.end()), message[0] != char(ToClient::States));
}

void FromPeer(const std::string& input) {
    using enum ToClient;
    const auto type = input.empty() ? Pong : static_cast<ToClient>(input[0]);
    if (type == States) FromServer(Message(type, [](ByteWriter& to) { to.Int32(peersView); }) + input.substr(1));
    if (type == Raised || type == Called || type == RoomProperties || type == PlayerProperties)
        FromServer(Message(type, [](ByteWriter& to) { to.UInt16(peer); }) + input.substr(1));
}

class BattleWithPeer : BattleScene, RealtimeListener {
public:
    std::vector<std::string> examples;

    BattleWithPeer() {
        GameData::LoadServerOptions(JsonPrefs(GoodAnswers(PACKED_CONTENT)["/options/load"]["options"]));
        GameData::maxInactivityTime = GameData::battleDuration = 1e6;
        GameData::respawnTime = 1;
        Realtime().OfflineMode(true);

        // What the game itself says as a master, and then what it says only to others.
        Realtime().AddListener(this);
        BeginBattle();
        for (int frame = 0; frame < 180; ++frame) BattleFrame();
        Realtime().RemoveListener(this);
        Visit();
        AddExamples();
        GameData::isBotsEnabled = false;
        BeginBattle(), Visit();
    }

    void Hear(const std::string& input) {
        if (++count % inputsOfABattle == 0 || !BattleController::PlayerInBattle()) BeginBattle(), Visit();
        if (count % inputsOfAVisit == 0) Visit();
        FromPeer(input);
        if (count % inputsOfAFrame == 0) BattleFrame();
    }

private:
    void BeginBattle() {
        if (BattleController::Instance) BattleController::Instance->NormalDisconnect = true;
        Realtime().OfflineMode(false);
        Realtime().OfflineMode(true);
        GameData::Mode(battles % 2 ? GameData::GameMode::Team : GameData::GameMode::Deathmatch);
        const auto& vehicles = GameData::vehiclesSortedByPosition;
        const int vehicle = vehicles[battles % vehicles.size()]->id;
        GameManager::SetMainVehicle({vehicle, Shared<VehicleUpgrades>::Make(vehicle)});
        const Json maps = Catalogue("maps"), &map = maps[battles++ / 2 % maps.size()];
        Load((map["released"] == true && map["scene"] != "random_map" ? map : maps[0])["scene"]);
        while (!BattleController::PlayerInBattle()) BattleFrame();
    }

    // He leaves with all that he has made, and comes again.
    void Visit() {
        const auto leaves = [](int who, int master) {
            FromServer(Message(ToClient::PlayerLeft, [&](ByteWriter& to) { to.UInt16(who), to.UInt16(master); }));
        };
        leaves(peer, player);
        for (const auto& view : NetworkView::All())
            if (view && view->Id() >= ViewIds::step && ViewIds::Owner(view->Id()) == 0) Realtime().DestroyView(view->Id());
        BattleFrame();
        for (int who : {peer, bystander})
            FromServer(Message(ToClient::PlayerJoined, [&](ByteWriter& to) { to.UInt16(who), to.Text("Ben"); }));
        leaves(bystander, ++visits % 2 ? player : peer);
        if (BattleController::MyVehicle()) FromPeer(Spawn());
        BattleFrame();
    }

    static Vec3 Nearby() { return BattleController::MyVehicle()->object.Position() + Vec3{5, 1, 0}; }

    static TankData HisData() {
        TankData data = *BattleController::MyVehicle()->data;
        data.playerId = data.profileId = peer;
        data.teamId = GameData::IsTeamMode() ? 1 - data.teamId : 0;
        return data;
    }

    static std::string Spawn() {
        return Called(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                      {GameManager::vehicleTemplateName, Nearby(), Quat{}, peersView, HisData(), 0, 1});
    }

    template <class Info>
    void AddEvent(EventId id, const Info& info) {
        examples.push_back(Raised(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, std::make_shared<Info>(info)}));
    }

    void AddExamples() {
        // 1. His vehicle.
        NetValue::Array states;
        for (const auto& part : BattleController::MyVehicle()->object.GetAll<StreamedState>()) {
            NetValue::Array state;
            part->WriteState(state);
            states.push_back(state);
        }
        examples.insert(
            examples.end(),
            {Spawn(), Called(peersView, "Shoot", {player, Vec3{}, 10}), Called(peersView, "Respawn", {Nearby(), Quat{}, true}),
             Message(ToClient::States, [&](ByteWriter& to) { to.Double(Realtime().Time()), to.Block(NetValue(states).ToBytes()); }),
             Properties(ToClient::RoomProperties,
                        {{"lm", peer}, {"goldLeader", peer}, {"bs", std::vector<Disconnect::PlayerDisconnectInfo>{{66, 9, 0}}}})});

        // 2. His consumables.
        for (const auto& [id, info] : GameData::consumableInfos) {
            for (const VehicleEffect& effect : info->effects)
                AddEvent(EventId::TankEffectRequest, EventInfo_IE(player, effect)),
                    AddEvent(EventId::TankEffectApply, EventInfo_IE(peer, effect));
            const auto data = info->isSuperWeapon ? InstantiationDataSuperWeapon(peer, id, player, Vec3{}).GetObjectArray()
                                                  : InstantiationDataConsumable(peer, id).GetObjectArray();
            examples.push_back(
                Raised(uint8_t(BattleController::BattleEvent::BattleItemSpawn), NetValue::Table{{"prefabName", info->templateName},
                                                                                                {"position", Nearby()},
                                                                                                {"rotation", Quat{}},
                                                                                                {"photonId", peersView + id},
                                                                                                {"data", data}}));
        }

        // 3. Events that carry lists, and all others that he may send with small numbers.
        for (EventId id : {EventId::TankTakesDamage, EventId::ShellHit}) AddEvent(id, EventInfo_U({player, 10, peer, 0, 1, Nearby()}));
        AddEvent(EventId::TankDamageApplied, EventInfo_U({peer, 10, player, 0, 1, Nearby()}));
        AddEvent(EventId::FirstRequestToMaster, EventInfo_U({HisData()}));
        AddEvent(EventId::BattleChatCommand, EventInfo_U({peer, 1}));
        for (const EnumEntry& entry : EnumEntries(EventId{}))
            for (const auto& numbers : {std::array{int(entry.value), peer, player, 1, 0, 0, 0, 0, 0}, {int(entry.value), 1, peer, peer}})
                try {
                    Bytes bytes;
                    for (int number : numbers) ByteWriter(bytes).Int32(number);
                    const auto event = Dispatcher::NetEventAdapter::Deserialize(bytes);
                    if (event &&
                        (MayComeFrom(peer, event->eventId, *event->eventInfo) || MayComeFrom(player, event->eventId, *event->eventInfo)))
                        examples.push_back(Raised(Dispatcher::DISPATCHER_EVENT_CODE, *event));
                } catch (const BadBytes&) {
                }
    }

    void EventRaised(uint8_t code, const NetValue& content, int) override { examples.push_back(Raised(code, content)); }
    void RoomPropertiesChanged(const NetValue::Table& changed, int) override {
        examples.push_back(Properties(ToClient::RoomProperties, changed));
    }
    void PlayerPropertiesChanged(const RoomPlayer&, const NetValue::Table& changed) override {
        examples.push_back(Properties(ToClient::PlayerProperties, changed));
    }

    int count = 0, visits = 0, battles = 0;
};
}

Reader Peers() {
    static BattleWithPeer battle;
    std::atexit([] { Realtime().OfflineMode(false), Frame::DestroyEverything(); });
    return {battle.examples, [](const std::string& input) { battle.Hear(input); }};
}
