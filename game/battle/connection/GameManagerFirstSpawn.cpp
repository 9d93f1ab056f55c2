#include "engine/rooms/NetworkView.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/LostBattle.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/connection/SecondSelf.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleInventory.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/course/TankDataOf.h"
#include "game/battle/report/BattleAnalytics.h"
#include "game/battle/report/BattleServer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/Clan.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleValue.h"

using Disconnect::BattleConnectManager;

// Brings the player's vehicle into the battle, and does so again after a lost connection.
void GameManager::OnNetJoinedRoom() {
    if (IsThereOlderRoom()) return void(Run(GoToOlderRoom()));  // a friend's, created just before this one
    if (!Realtime().OfflineMode()) BattleAnalytics::LogJoin(ToString(mapId));
    Realtime().FetchTimeStamp();
    myJoinRoomTime = Realtime().Time();
    Matchmaking::MatchMaker::givenTeams.clear();  // what this device promised as the master of an earlier room
    if (BattleConnectManager::Instance->FirstConnect) {
        const auto consumables = BattleInventory::GetBattleInventoryDic();
        BattleController::battleInventory = {consumables.begin(), consumables.end()};
        for (const auto& [id, amount] : BattleInventory::GetSuperWeaponsInventoryDic()) BattleController::battleInventory[id] = amount;
    }
    Run(OwnFirstSpawn());
}

// After a lost connection the vehicle returns to where it was, unless it was destroyed.
static Pose FirstPlace(int team) {
    const auto connection = BattleConnectManager::Instance;
    if (!connection->FirstConnect && !connection->RespawnAfterReconnect) return connection->MyLastPose;
    const auto point = SpawnPoints::instance->GetRandomPoint(team);
    return point ? point->World() : Pose{};
}

// A free spawn point can only be chosen once it is known where the others are. Their vehicles first appear where they spawned, and their
// owners send the current places at once. An owner whose game is in the background doesn't, so this wait has a limit.
static Routine HearingOfOthers() {
    constexpr float longest = 1;  // seconds
    const auto isKnown = [](auto& one) { return !one.second || one.second->IsMine() || one.second->IsHeard(); };
    co_await Until{
        [=, latest = Now::time + longest] { return Now::time > latest || std::ranges::all_of(BattleController::allVehicles, isKnown); }};
    co_await NextFrame;  // until then the last of them stands where it was created
}

Routine GameManager::OwnFirstSpawn() {
    const auto connection = BattleConnectManager::Instance;
    TankData data = connection->FirstConnect ? MakeTankData() : *connection->MyLastTankData;
    data.playerId = Realtime().LocalPlayerNumber();

    // 1. A team.
    if (GameData::IsMode(GameData::GameMode::Deathmatch)) {
        matchedTeam = 0;
        co_await NextPhysicsStep;  // by then all listeners on this device have heard of the new room
    } else {
        co_await AskForTeam(data);
    }
    if (matchedTeam < 0) co_return GoWithoutTeam();
    if (!Realtime().CurrentRoom()) co_return;  // disconnected meanwhile: BattleConnectManager takes care of the player

    // 2. The game server learns of the battle, and may refuse it.
    if (!ProfileInfo::IsBattleTutorial()) {
        if (connection->FirstConnect) StartBattleReport(/*roomWasFulled=*/GameData::isBotsEnabled);  // bots fill it
        co_await Until{[this] { return battleOptionsReceived; }};  // if it refuses, OnBattleReportAnswered disconnects
        if (connection->FirstConnect) {
            Http::BattleServer::Instance()->StartTimer(Realtime().Time() - myJoinRoomTime);  // seconds since the player entered the room
            // Only the game server's answer says whether the player is fighting on a second device, too, whose vehicle may already be here.
            if (std::ranges::any_of(BattleController::vehicleData, [](auto& known) { return LeaveForSecondSelf(*known.second); }))
                co_return;
        }
    }
    co_await HearingOfOthers();
    if (!Realtime().CurrentRoom()) co_return;

    // 3. A new master doesn't know what the last one promised, and is asked again. If there is no free team, the old promise holds, because
    // another battle would cost fuel again.
    data.teamId = matchedTeam;
    if (GameData::IsTeamMode() && teamGivenBy != Realtime().MasterNumber()) co_await AskForTeam(data);
    if (!Realtime().CurrentRoom()) co_return;
    if (matchedTeam >= 0) data.teamId = matchedTeam;

    // 4. Every device creates the vehicle, including those that join later.
    const Pose pose = FirstPlace(data.teamId);
    LostBattle::Remember();
    SetPlayerProperties(data, connection->MyLastPlayerStat);
    const int superWeaponId = BattleInventory::GetFirstWeaponId();
    BattleController::Instance->NetView()->Call(
        "VehicleSpawn",
        {vehicleTemplateName, pose.position, pose.rotation, Realtime().AllocateViewId(), data, superWeaponId, mainVehicleId},
        /*buffered=*/true);
}

// Asks the master. If the master leaves without an answer, the next one is asked.
Routine GameManager::AskForTeam(TankData data) {
    matchedTeam = askedForTeam;
    co_await NextFrame;  // by then all listeners on this device have heard of the new room
    teamGivenBy = 0;
    for (double latest = 0; matchedTeam == askedForTeam; co_await NextFrame) {
        const bool isAsked = teamGivenBy == Realtime().MasterNumber();
        if (isAsked && Now::time >= latest) co_return;
        if (isAsked || Realtime().MasterNumber() == 0) continue;  // it isn't known yet who the master is
        teamGivenBy = Realtime().MasterNumber();
        latest = Now::time + MAX_ENTER_ROOM_WAITING + (Realtime().RoundTripTime() + GameData::maxMasterPing) / 1000.0;
        Dispatcher::Send(EventId::FirstRequestToMaster, EventInfo_U({data}), Dispatcher::EventTargetType::ToMaster);
    }
}

void GameManager::GoWithoutTeam() {
    const std::string cause = matchedTeam == noTeam ? "NoPlaceInRoomForPlayer" : "NoResponseFromMaster";
    DisconnectFor(cause);
    LookForAnotherBattle(cause);
}

TankData GameManager::MakeTankData() const {
    TankData data = TankDataOf(mainVehicleParameters);
    data.playerName = ProfileInfo::PlayerName();
    data.playerLevel = ProfileInfo::Level();
    data.country = ProfileInfo::CountryCode();
    data.newbie = ProfileInfo::IsNewbie();
    data.socialPlatform = SocialLogin::Platform();
    data.socialUID = SocialLogin::GetSocialService().Uid();
    data.patternId = mainVehicleCamouflageId;
    data.decalId = mainVehicleDecalId;
    data.hideMyFlag = ProfileInfo::isHideMyFlag;
    data.profileId = ProfileInfo::profileId;
    data.vip = ProfileInfo::IsPlayerVIP();
    if (const auto& clan = ProfileInfo::Clan()) data.clanName = clan->name;
    return data;
}

void GameManager::SetPlayerProperties(const TankData& data, const Shared<PlayerStat>& stat) {
    NetValue::Table properties = {{KeyForSettings, DeviceSettings::SerializedTransferableSettings()}};
    for (const VehicleValue& value : VehicleValue::All()) properties[value.key] = value.ToNet(data);
    for (const auto& [key, figure] : PlayerStat::figures) properties[key] = stat ? (*stat).*figure : 0;
    Realtime().SetPlayerProperties(properties);
}

// ---- The master's answer

void GameManager::OnFirstRequestToMaster(const EventInfo_U& request) {
    if (!BattleConnectManager::IsMasterClient()) return;
    const TankData data = request[0].As<TankData>();
    const int team = Matchmaking::MatchMaker::GetTeamForNewPlayer(data);
    Dispatcher::Send(EventId::TakeYourTeamId, EventInfo_I(team), Dispatcher::EventTargetType::ToSpecific, data.playerId);
}

void GameManager::OnTeamIdReceived(int team) {
    if (matchedTeam == askedForTeam) matchedTeam = team == 0 || team == 1 ? team : noTeam;
}

void GameManager::DisconnectFor(const std::string& cause) {
    Http::Manager::ReportStats("battle", "disconnect", {{"tankId", std::to_string(ProfileInfo::currentVehicle)}, {"cause", cause}});
    Dispatcher::Send(EventId::NetDisconnectWithCause, EventInfo_S(cause));
}

// ---- The game server's answer

void GameManager::StartBattleReport(bool roomWasFulled) {
    Http::BattleServer::Instance()->StartBattle(*Realtime().CurrentRoom(), *vehicleUpgrades, mainVehicleParameters,
                                                BattleController::battleInventory, isRoomCreator, roomWasFulled,
                                                {this, &GameManager::OnBattleReportAnswered});
}

// A room isn't opened until the game server has accepted its battle. Offline, the player may go on without it, but earns nothing. If only
// the answer was lost, the battle has still cost fuel, and the player must see that before trying again.
void GameManager::OnBattleReportAnswered(bool success) {
    battleOptionsReceived = success || Realtime().OfflineMode();
    if (!battleOptionsReceived) {
        ProfileInfo::FetchProfile();
        return BattleConnectManager::Instance->ForcedDisconnect();
    }
    if (isRoomCreator) Realtime().SetRoomOpen(true);
}
