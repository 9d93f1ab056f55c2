#include "game/battle/connection/GameManager.h"

#include "engine/content/ContentError.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/web/BundleCache.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/LostBattle.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/SceneChange.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/UserVehicle.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"

using Disconnect::BattleConnectManager;
using Matchmaking::MatchMaker::GetMatchmakingGroup;
using Matchmaking::MatchMaker::SelectExistingRoom;
using Matchmaking::MatchMaker::SelectNewRoom;

SCENE_CLASS(GameManager, Component)

std::string GameManager::vehicleTemplateName;
Shared<VehicleUpgrades> GameManager::vehicleUpgrades;
VehicleInfo::Parameters GameManager::mainVehicleParameters;

void GameManager::SetMainVehicle(const UserVehicle& vehicle) {
    const auto info = vehicle.Info();
    vehicleUpgrades = vehicle.Upgrades ? vehicle.Upgrades : Shared<VehicleUpgrades>::Make(vehicle.Id);
    vehicleTemplateName = info->TemplateNameBattle();
    mainVehicleId = info->id;
    vehicleGroup = info->vehicleGroup;
    mainVehicleParameters = vehicle.GetRealParameters();
    mainVehicleCamouflageId = vehicleUpgrades->CamouflageId();
    mainVehicleDecalId = vehicleUpgrades->DecalId();
}

// ---- Names

std::string GameManager::NetRoomVersion() {
    const bool apart = GameData::divideMobilePlayers && Device::Handheld();
    return GameData::GetBundleVersion() + Http::Manager::NetPostfix() + (apart ? "m" : "");
}

std::string GameManager::CurrentResourcesFolder() {
    return ToString(GameData::CurInterface());
}

std::string GameManager::GetResourceFolderForGame(Game game) {
    return ToString(GameData::GameToInterface(game));
}

std::string GameManager::TemplateNamePrefix() {
    return Edition::Current().templates.prefix;
}

MapId GameManager::CurrentMap() {
    const std::string& scene = Scenes::ActiveName();
    const auto map = FromString<MapId>(scene);  // ignores case, so the name is compared again below
    if (!map || ToString(*map) != scene) throw std::runtime_error("the scene '" + scene + "' is no map");
    return *map;
}

// ---- The way into a room

void GameManager::WhenWoken() {
    BattleConnectManager::AddNetMessageTarget(&object);
    if (Scenes::ActiveName() == LOADING_SCENE_NAME) return;  // there it stays idle
    Instance = this;
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &GameManager::BeforeReconnecting);
    Dispatcher::Subscribe(EventId::FirstRequestToMaster, this, &GameManager::OnFirstRequestToMaster);
    Dispatcher::Subscribe(EventId::NowImMaster, this, &GameManager::OnImMaster, Dispatcher::EARLY_PRIORITY);
    Dispatcher::Subscribe(EventId::NetRoomListReceived, this, &GameManager::OnRoomListReceived);
    Dispatcher::Subscribe(EventId::NetJoinedRoom, this, &GameManager::OnNetJoinedRoom);
    Dispatcher::Subscribe(EventId::JoinRoomFailed, this, &GameManager::OnJoinRoomFailed);
    Dispatcher::Subscribe(EventId::TakeYourTeamId, this, &GameManager::OnTeamIdReceived);
    Dispatcher::Subscribe(EventId::TankLeftTheGame, this, &GameManager::RecalcCountryMembers);
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &GameManager::RecalcCountryMembers);
    Dispatcher::Subscribe(EventId::RoomBusyListTrimmed, this, &GameManager::RecalcCountryMembers);  // kept places count as members
}

void GameManager::WhenDestroyed() {
    BattleConnectManager::RemoveNetMessageTarget(&object);
}

void GameManager::BeforeFirstFrame() {
    if (Scenes::ActiveName() != LOADING_SCENE_NAME && !GameData::IsHangarScene()) Start();
}

// Begins a battle. After an error here it would never start, so the player goes back to the hangar.
Task<> GameManager::Start() try {
    mapId = CurrentMap();
    Http::BattleServer::Instance()->PrepareToBattle();
    co_await BattleController::Instance->LoadAllVehicles();
    if (!Alive() || BattleController::IsBattleFinished()) co_return;  // a pause may have ended it already
    ConnectToNet();
    if (!Device::Handheld()) Physics::World().Iterations(24);  // a computer can afford firmer contacts
} catch (const std::exception& error) {
    DT::LogError("The battle can't begin: {0}", error.what());
    if (!Alive()) co_return;
    const bool isContent = dynamic_cast<const ContentError*>(&error);
    if (isContent) BundleCache::Clear();  // if the damage is in the cache, the next start repairs it
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(isContent ? "lblContentDamaged" : "NTPConnectionError"));
    ReturnToHangar();
}

void GameManager::ConnectToNet() {
    RealtimeClient& client = Realtime();
    client.playerName = ProfileInfo::PlayerName();
    client.applicationId = ToString(GameData::CurInterface());  // players of different editions never meet
    if (client.OfflineMode()) {
        const int roomLevel = ProfileInfo::IsBattleTutorial() ? 1 : GetMatchmakingGroup(vehicleGroup);  // it decides which bots there are
        Matchmaking::MatchMaker::CreateRoom(mapId, roomLevel);
    } else if (client.IsInLobby()) {
        OnRoomListReceived();  // already connected in the hangar
    } else if (client.GetState() == RealtimeClient::State::Disconnected) {
        client.Connect(NetRoomVersion());
    }
}

static const RoomEntry* Listed(const std::string& name) {
    const auto& rooms = Realtime().RoomList();
    const auto found = std::ranges::find(rooms, name, &RoomEntry::name);
    return found == rooms.end() ? nullptr : &*found;
}

// The connection is opened in the hangar, so the room list can arrive while the battle is still loading.
void GameManager::OnRoomListReceived() {
    const auto& connection = BattleConnectManager::Instance;
    if (GameData::IsHangarScene() || !BattleController::Instance->IsReady || connection->HasGivenUp()) return;
    Realtime().FetchTimeStamp();

    // 1. A player who is in the lobby during a battle was removed by the master. That is what the cause AlreadyInBattle means here.
    if (connection->FirstConnect && BattleController::PlayerInBattle()) {
        Matchmaking::MatchMaker::refusingRooms.insert(connection->LastRoomName);
        return BattleController::EndBattle(BattleController::EndBattleCause::AlreadyInBattle);
    }

    // 2. After a lost connection the player returns to the same battle.
    if (!connection->FirstConnect && ReturnToLastRoom()) return;

    // 3. After a crash of the game, the player returns to the battle in which it happened.
    if (const auto lost = LostBattle::TakeWayBack(mapId); !lost.room.empty()) return JoinRoom(lost.room, lost.session);

    // 4. The room that the hangar showed, or another.
    const auto shown = SelectExistingRoom(Matchmaking::MatchMaker::SelectRoomOrDefault(mapId));
    shown ? JoinRoom(*shown) : JoinNewRoom();
}

// An old battle is closed to newcomers and not listed, but takes back players who were in it.
bool GameManager::ReturnToLastRoom() {
    const auto& connection = BattleConnectManager::Instance;
    const std::string& name = connection->LastRoomName;
    if (Matchmaking::MatchMaker::refusingRooms.contains(name)) return false;
    triedRoom = Listed(name) ? "" : name;  // if an unlisted room refuses, it is probably gone, so another one is chosen
    Matchmaking::MatchMaker::ReturnToRoom(connection->LastRoomKey, mapId, RoomProperties::Here().Level(), connection->PlacesOfOthers());
    return true;
}

// If no room suits, SelectNewRoom creates one, and its creator is in it without joining. If that is refused, the battle ends.
void GameManager::JoinNewRoom() {
    if (!Realtime().IsInLobby()) return;
    triedRoom.clear();
    if (const auto room = SelectNewRoom(mapId, /*createIfNeeded=*/!AwaitOpeningRoom(), vehicleGroup)) JoinRoom(*room);
}

// A room opens only when the game server has accepted its battle. Players wait for such a room, or friends would end up in different
// battles. Returns false if there is none, or if the wait is over.
bool GameManager::AwaitOpeningRoom() {
    const auto opening = Matchmaking::MatchMaker::OpeningRooms(mapId, vehicleGroup);
    if (opening.empty()) return false;
    const auto isAwaited = [this](const std::string& room) { return std::ranges::count(awaitedRooms, room) > 0; };
    if (std::ranges::none_of(opening, isAwaited)) {
        awaitedRooms = opening;
        awaitedUntil = Now::time + MAX_ENTER_ROOM_WAITING;
    }
    CancelCalls(&GameManager::JoinNewRoom);
    if (const double left = awaitedUntil - Now::time; left > 0) {
        CallAfter(left, &GameManager::JoinNewRoom);
        return true;
    }
    for (const std::string& room : awaitedRooms) Matchmaking::MatchMaker::AvoidTrap(room);  // these never opened, but a newer one may
    return false;
}

// Friends who press the button at the same moment each create a room before they hear of the others' rooms. The room server tells each of
// them which rooms are older than their own, so all agree on the first one, and the others go there. This happens only a few times, so that
// strangers can't drive a player from room to room.
bool GameManager::IsThereOlderRoom() {
    constexpr int most = 3;
    const bool hasMadeIt = isRoomCreator && BattleConnectManager::Instance->FirstConnect && !Realtime().OfflineMode();
    return hasMadeIt && roomsGivenUp < most && Matchmaking::MatchMaker::IsThereRoomFor(mapId, vehicleGroup);
}

Routine GameManager::GoToOlderRoom() {
    co_await NextFrame;  // first, all listeners hear that the player has joined this room
    ++roomsGivenUp;
    isRoomCreator = false;
    const auto& battle = BattleController::Instance;
    battle->NormalDisconnect = true;
    Realtime().Disconnect();
    battle->NormalDisconnect = false;
    ConnectToNet();
}

void GameManager::JoinRoom(const std::string& name, const std::string& lostSession) {
    if (!name.empty()) Run(JoinRoom_Routine(name, lostSession));
}

Routine GameManager::JoinRoom_Routine(std::string name, std::string lostSession) {
    triedRoom = name;
    Realtime().JoinRoom(name, lostSession);
    while (Realtime().GetState() == RealtimeClient::State::Joining) co_await NextFrame;
    if (Realtime().CurrentRoom()) triedRoom.clear();
}

// The room list comes next, and leads to another room.
void GameManager::OnJoinRoomFailed() {
    if (!triedRoom.empty()) Matchmaking::MatchMaker::refusingRooms.insert(std::exchange(triedRoom, {}));
}

void GameManager::BeforeReconnecting() {
    StopRoutines();
    CancelCalls();
}

// A player who is already fighting leaves as if the connection were lost, and keeps score and time. For anyone else the battle starts over.
Task<> GameManager::LookForAnotherBattle(std::string cause) {
    co_await NextFrame;  // the routine that calls this ends first
    const Room* room = Realtime().CurrentRoom();
    if (!room) co_return;
    DT::LogWarning("Another battle is looked for: {0}", cause);
    Matchmaking::MatchMaker::AvoidTrap(room->name);
    const bool hasFought = BattleController::PlayerInBattle() || !BattleConnectManager::Instance->FirstConnect;
    if (!hasFought) BattleController::Instance->NormalDisconnect = true;  // never reset: loading the scene brings a new BattleController
    Realtime().Disconnect();
    if (!hasFought) SceneChange::LoadScene(Scenes::ActiveName());
}

void GameManager::ReturnToHangar() {
    DT::Log("!!! EXIT BATTLE !!!");
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    // Setting the date again checks it: VIP status may have ended, and the finer hangar with it.
    ProfileInfo::VIPExpirationDate(ProfileInfo::VIPExpirationDate());
    SceneChange::LoadScene(GameData::HangarSceneName());
}

// ---- The master's care for the room

void GameManager::OnImMaster(bool hasMadeRoom) {
    if (hasMadeRoom) {
        isRoomCreator = true;
        Realtime().SetRoomProperties({{RoomKey::created, Realtime().Time()}});
        if (battleOptionsReceived) Realtime().SetRoomOpen(true);  // recreated after a lost connection: the game server knows this battle
    } else {
        RecalcCountryMembers();  // the last master may have written anything
    }
    Run(CheckIfRoomIsOld());
}

// An old battle takes no more players. A negative age means that the clock was set back, so nobody knows how old the battle is.
Routine GameManager::CheckIfRoomIsOld() {
    const Room* room = Realtime().CurrentRoom();
    if (!room || !room->visible) co_return;
    const double created = RoomProperties::Here().Created();
    for (; Realtime().CurrentRoom() && BattleConnectManager::IsMasterClient(); co_await Seconds(1)) {
        const double age = Realtime().Time() - created;
        if (age >= 0 && age <= GameData::BattleRoomLifetime * 60) continue;
        Realtime().SetRoomVisible(false);
        Realtime().SetRoomOpen(false);
        co_return;
    }
}

void GameManager::RecalcCountryMembers() {
    if (!BattleConnectManager::IsMasterClient() || !Realtime().CurrentRoom()) return;
    auto teams = RoomProperties::Here().Teams();
    const auto counts = Matchmaking::MatchMaker::CountTeamMembers();
    for (size_t team = 0; team < teams.size(); ++team) teams[team].players = counts[team];
    Realtime().SetRoomProperties({{RoomKey::teams, teams}});
}
