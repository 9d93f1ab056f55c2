#include <cstdlib>

#include "engine/rooms/NetworkView.h"
#include "game/battle/bonuses/BonusInfo.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/InstantiationData.h"
#include "game/bots/population/BotDispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"
#include "game/peers/Gate.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/consumables/EventInfo_IE.h"
#include "harness/BattleScene.h"
#include "tests/fuzz/GameReaders.h"

// Runs a battle with another player, the peer, who is the master half of the time. An input is a message of the peer's as the room server
// passes it on: its first byte, and all that follows the sender.
namespace {
constexpr int player = 1, peer = 2, bystander = 3;
constexpr int inputsOfAFrame = 16, inputsOfAVisit = 512, inputsOfABattle = 100'000;
constexpr ViewId peersView = ViewIds::OfPlayer(peer, 1), botsView = ViewIds::OfRoom(peer, 1), bonusView = ViewIds::OfRoom(peer, 10);
constexpr int bot = botsView + BotDispatcher::DEFAULT_BOT_ID;
constexpr Vec3 nearby{11, 22, 33};              // in an input, it stands for a place beside the player, wherever they are
constexpr double sentAt = 0, poseSentAt = 1e4;  // on the room server's clock

template <class Write>
std::string Message(ToClient type, const Write& write) {
    Bytes bytes{uint8_t(type)};
    ByteWriter to(bytes);
    write(to);
    return {bytes.begin(), bytes.end()};
}

std::string Raised(auto code, const NetValue& content) {
    return Message(ToClient::Raised, [&](ByteWriter& to) { to.Double(sentAt), to.Byte(uint8_t(code)), content.Write(to); });
}

std::string Called(ViewId view, const char* name, const NetValue::Array& arguments) {
    return Message(ToClient::Called,
                   [&](ByteWriter& to) { to.Double(sentAt), to.Int32(view), to.Text(name), NetValue(arguments).Write(to); });
}

std::string Properties(ToClient type, const NetValue::Table& changed) {
    return Message(type, [&](ByteWriter& to) { NetValue(changed).Write(to); });
}

void FromServer(const std::string& message) {
    Realtime().Receive(Bytes(message.begin(), message.end()), /*reliable=*/message[0] != char(ToClient::States));
}

// The room server passes on that an object moves or goes only if the object belongs to the sender.
bool IsPeersView(std::string_view bytes) {
    ViewId view = 0;
    bytes.copy(reinterpret_cast<char*>(&view), sizeof view);
    return NetworkView::Find(view) && (ViewIds::Owner(view) ? ViewIds::Owner(view) : Realtime().MasterNumber()) == peer;
}

void FromPeer(std::string input) {
    const auto bytesOf = [](const Vec3& place) { return std::string_view(reinterpret_cast<const char*>(&place), sizeof place); };
    if (const size_t at = input.find(bytesOf(nearby)); at != input.npos && BattleController::MyVehicle())
        input.replace(at, sizeof nearby, bytesOf(BattleController::MyVehicle()->object.Position() + Vec3{5, 1, 0}));

    using enum ToClient;
    const auto type = input.empty() ? Pong : static_cast<ToClient>(input[0]);
    if ((type == States || type == ViewDestroyed) && IsPeersView(input.substr(1))) FromServer(input);
    if (type == Raised || type == Called || type == RoomProperties || type == PlayerProperties)
        FromServer(Message(type, [](ByteWriter& to) { to.UInt16(peer); }) + input.substr(1));
}

class BattleWithPeer : BattleScene, RealtimeListener {
public:
    std::vector<std::string> examples;

    BattleWithPeer() {
        GameData::vehicleInfos.clear();
        GameData::vehiclesSortedByPosition.clear();
        GameData::LoadServerOptions(JsonPrefs(GoodAnswers(PACKED_CONTENT)["/options/load"]["options"]));
        GameData::maxInactivityTime = GameData::BattleDuration = 1e6;
        GameData::respawnTime = 1;
        Realtime().OfflineMode(true);

        // The first examples are what the game itself sends as a master. The others are what only other players get.
        Realtime().AddListener(this);
        BeginBattle();
        for (int frame = 0; frame < 180; ++frame) BattleFrame();
        Realtime().RemoveListener(this);
        Visit();
        AddVehicles();
        AddProperties();
        AddItems();
        AddEvents();
        BeginBattle();
        Visit();  // the inputs get a battle of their own
    }

    void Hear(const std::string& input) {
        if (++count % inputsOfABattle == 0 || !BattleController::PlayerInBattle()) BeginBattle(), Visit();
        if (count == nextVisit) Visit();
        // In each visit, only the first vehicle that the peer asks for is made, so some of these inputs have to come before the usual one.
        if (count % 4 == 0 && input.find("VehicleSpawn") != input.npos) return Visit(input);
        FromPeer(input);
        if (count % inputsOfAFrame == 0) BattleFrame();
    }

private:
    // Modes, vehicles and maps take turns.
    void BeginBattle() {
        if (BattleController::Instance) BattleController::Instance->NormalDisconnect = true;
        Realtime().OfflineMode(false);  // leaves the old room,
        Realtime().OfflineMode(true);   // and begins a new one
        GameData::Mode(battles % 2 ? GameData::GameMode::Team : GameData::GameMode::Deathmatch);
        GameData::isBotsEnabled = battles % 3 == 0;  // they take most of a frame's time
        const auto& vehicles = GameData::vehiclesSortedByPosition;
        const int vehicle = vehicles[battles % vehicles.size()]->id;
        GameManager::SetMainVehicle({vehicle, Shared<VehicleUpgrades>::Make(vehicle)});
        const Json maps = Catalogue("maps"), &map = maps[battles++ / 2 % maps.size()];
        Load((map["released"] == true && map["scene"] != "random_map" ? map : maps[0])["scene"]);
        if (!Within(60, BattleController::PlayerInBattle)) throw std::runtime_error("the battle doesn't begin");
    }

    // The peer leaves with all that they have made, and comes again.
    void Visit(const std::string& firstWord = "") {
        nextVisit = count + (visits % 16 < 2 ? 8 : 1) * inputsOfAVisit;  // some last longer than a mine takes to become active
        const auto leaves = [](int who, int master) {
            FromServer(Message(ToClient::PlayerLeft, [&](ByteWriter& to) { to.UInt16(who), to.UInt16(master); }));
        };
        leaves(peer, player);
        // What the room owns goes, too, which is bots and bonuses, but not the parts of the scene.
        for (const auto& view : NetworkView::All())
            if (view && view->Id() >= ViewIds::step && ViewIds::Owner(view->Id()) == 0) Realtime().DestroyView(view->Id());
        BattleFrame();
        for (int who : {peer, bystander})
            FromServer(Message(ToClient::PlayerJoined, [&](ByteWriter& to) { to.UInt16(who), to.Text("Ben"); }));
        leaves(bystander, ++visits % 2 ? player : peer);  // this message also names the master
        FromPeer(firstWord);
        if (BattleController::MyVehicle()) FromPeer(Spawn(peersView)), FromPeer(BotSpawn(botsView));
        BattleFrame();
    }

    static TankData DataOf(int id) {
        TankData data = *BattleController::MyVehicle()->data;
        data.playerId = data.profileId = id;
        data.teamId = GameData::IsTeamMode() ? 1 - data.teamId : 0;
        return data;
    }

    static std::string Spawn(ViewId view) {
        return Called(BattleController::Instance->NetView()->Id(), "VehicleSpawn",
                      {GameManager::vehicleTemplateName, nearby, Quat{}, view, DataOf(peer), /*superWeaponId=*/0, /*vehicleId=*/1});
    }

    static std::string BotSpawn(ViewId view) {
        const NetValue::Array data = {GameData::vehicleInfos.at(1)->TemplateNameBot(),
                                      DataOf(view + BotDispatcher::DEFAULT_BOT_ID),
                                      int(BotBehaviours::Fighter),
                                      /*kickBotAt=*/1e6,
                                      /*vehicleId=*/1,
                                      nearby,
                                      Quat{}};
        return Raised(BattleController::BattleEvent::BotSpawn, NetValue::Table{{"botPhotonId", view}, {"data", data}});
    }

    void AddEvent(EventId id, EventInfo&& info) {
        // With an empty owner the pointer only borrows the event.
        examples.push_back(Raised(Dispatcher::DISPATCHER_EVENT_CODE, Dispatcher::NetEventAdapter{id, {std::shared_ptr<void>(), &info}}));
    }

    void AddVehicles() {
        NetValue::Array states;
        for (const auto& part : BattleController::MyVehicle()->object.GetAll<StreamedState>()) {
            NetValue::Array state;
            part->WriteState(state);
            state[0] = nearby;
            states.push_back(state);
        }
        for (const ViewId view : {peersView, botsView})
            examples.insert(examples.end(), {Called(view, "Shoot", {player, Vec3{}, 10}), Called(view, "Respawn", {nearby, Quat{}, true}),
                                             Called(view, "Collide", {nearby}), Message(ToClient::States, [&](ByteWriter& to) {
                                                 to.Int32(view), to.Double(poseSentAt), to.Block(NetValue(states).ToBytes());
                                             })});
        examples.insert(examples.end(), {Spawn(peersView), Spawn(peersView + 50 * ViewIds::step), BotSpawn(botsView + ViewIds::step)});
        for (const ViewId view : {peersView, botsView, bonusView, BattleController::Instance->NetView()->Id()})
            examples.push_back(Message(ToClient::ViewDestroyed, [&](ByteWriter& to) { to.Int32(view); }));
    }

    void AddProperties() {
        // RoomProperties.h names these keys.
        const NetValue::Table ofPlayer = {{"hl", 100},  {"mar", 500}, {"at", 50},    {"ra", 50},         {"sp", 9.f},
                                          {"rf", 20.f}, {"ir", 4.f},  {"tdr", 0.5f}, {"sh", 10},         {"rg", 1},
                                          {"sc", 5},    {"kl", 1},    {"dt", 1},     {"st", "Ben, True"}};
        for (const auto& [key, value] : ofPlayer) {
            examples.push_back(Properties(ToClient::PlayerProperties, {{key, value}}));
            examples.push_back(Properties(ToClient::RoomProperties, {{"bt" + key + std::to_string(bot), value}}));
        }
        examples.push_back(
            Properties(ToClient::RoomProperties, {{"stake", 5}, {"goldLeader", peer}, {"awardPermission", true}, {"brk", "0101"}}));
        // A master who has left on purpose, and for whom a place is kept.
        examples.push_back(
            Properties(ToClient::RoomProperties,
                       {{"lm", peer}, {"bs", std::vector<Disconnect::PlayerDisconnectInfo>{{.InnerId = 66, .ReconnectTill = 9}}}}));
    }

    void AddItems() {
        for (const auto& [id, info] : GameData::consumableInfos) {
            for (const VehicleEffect& effect : info->effects)
                AddEvent(EventId::TankEffectRequest, EventInfo_IE(player, effect)),
                    AddEvent(EventId::TankEffectApply, EventInfo_IE(peer, effect));
            const auto data = info->isSuperWeapon ? InstantiationDataSuperWeapon(peer, id, player, Vec3{}).GetObjectArray()
                                                  : InstantiationDataConsumable(peer, id).GetObjectArray();
            const NetValue::Table item{{"prefabName", info->templateName},
                                       {"position", nearby},
                                       {"rotation", Quat{}},
                                       {"photonId", peersView + id * ViewIds::step},
                                       {"data", data}};
            examples.push_back(Raised(BattleController::BattleEvent::BattleItemSpawn, item));
        }
        ViewId view = bonusView;
        for (const char* kind : {"Health", "Gold", "GoldRush", "Experience", "Fuel", "Attack", "Missile"}) {
            const NetValue::Array data = {GameManager::TemplateNamePrefix() + "Bonus_" + kind, nearby, true,
                                          BonusInfo{.amount = 5, .pointIndex = 1, .ownerId = peer}};
            examples.push_back(Raised(BattleController::BattleEvent::BonusSpawn, NetValue::Table{{"bonusPhotonId", view}, {"data", data}}));
            for (const int getter : {player, peer}) AddEvent(EventId::TryingTakeItem, BonusRequest{view, getter});
            view += ViewIds::step;
        }
    }

    // Adds events that carry lists, and then all events of small numbers that the peer may send. Events that only a master may
    // send are checked as the player's, who is the master while the examples are made.
    void AddEvents() {
        for (const int vehicle : {peer, bot}) {
            AddEvent(EventId::TankDamageApplied, AppliedDamage{vehicle, 10, player, {}, nearby});
            examples.push_back(
                Called(BattleController::Instance->NetView()->Id(), "Hit", {int(EventId::ShellHit), player, 10, vehicle, 0, 1, nearby}));
        }
        AddEvent(EventId::FirstRequestToMaster, EventInfo_U({DataOf(peer)}));
        AddEvent(EventId::BattleChatCommand, ChatCall{peer, 1});
        AddEvent(EventId::ItemTaken, TakenItem{BonusType(1), 5, player});
        for (const EnumEntry& entry : EnumEntries(EventId{}))
            for (const auto& numbers : {std::array{peer, player, 1, 0, 0, 0, 0, 0}, {bot, player, 1}, {peer, 0, player}, {1, peer, peer}})
                try {
                    Bytes bytes;
                    ByteWriter(bytes).Int32(int(entry.value));
                    for (int number : numbers) ByteWriter(bytes).Int32(number);
                    const auto event = Dispatcher::NetEventAdapter::Deserialize(bytes);
                    if (event && (Gate::MaySend(peer, event->eventId, *event->eventInfo) ||
                                  Gate::MaySend(player, event->eventId, *event->eventInfo)))
                        examples.push_back(Raised(Dispatcher::DISPATCHER_EVENT_CODE, *event));
                } catch (const BadBytes&) {  // this event has other fields than numbers
                }
    }

    void EventRaised(uint8_t code, const NetValue& content, CallInfo) override { examples.push_back(Raised(code, content)); }
    void RoomPropertiesChanged(const NetValue::Table& changed, int) override {
        examples.push_back(Properties(ToClient::RoomProperties, changed));
    }
    void PlayerPropertiesChanged(const RoomPlayer&, const NetValue::Table& changed) override {
        examples.push_back(Properties(ToClient::PlayerProperties, changed));
    }

    int count = 0, nextVisit = 0, visits = 0, battles = 0;
};
}

Reader OtherPlayers() {
    static BattleWithPeer battle;
    std::atexit([] {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    });
    return {battle.examples, [](const std::string& input) { battle.Hear(input); }};
}
