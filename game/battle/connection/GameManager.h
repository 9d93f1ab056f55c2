#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/connection/GameManagerConstants.h"
#include "game/battle/course/PlayerStat.h"
#include "game/battle/course/TankData.h"
#include "game/link/catalogue/VehicleInfo.h"

enum class Game;
enum class MapId;
struct EventInfo_U;
struct UserVehicle;
struct VehicleUpgrades;

// Takes the player from the hangar into a room on the room server, and the vehicle into the battle. The hangar has a GameManager, too, to
// see which rooms there are.
class GameManager : public Component, public GameManagerConstants {
public:
    static inline Ref<GameManager> Instance;

    // The vehicle that was chosen in the hangar.
    static void SetMainVehicle(const UserVehicle& vehicle);
    static std::string vehicleTemplateName;
    static inline int mainVehicleId = 0, vehicleGroup = 0, mainVehicleCamouflageId = 0, mainVehicleDecalId = 0;
    static Shared<VehicleUpgrades> vehicleUpgrades;
    static VehicleInfo::Parameters mainVehicleParameters;

    static void ReturnToHangar();
    static Task<> LookForAnotherBattle(std::string cause);  // for a room that lets the player in, but not fight
    void ConnectToNet();
    // Does nothing if the name is empty. `lostSession` is the player's session in that room before the game crashed.
    void JoinRoom(const std::string& name, const std::string& lostSession = {});
    bool MayTryAnotherRoom() const { return !triedRoom.empty(); }  // if the current attempt fails

    static double MyJoinRoomTime() { return Instance ? Instance->myJoinRoomTime : -1; }  // on the room server's clock
    static int MatchedTeam() { return Instance ? Instance->matchedTeam : noTeam; }       // below 0 until the master has assigned one
    static bool BattleOptionsReceived() { return Instance && Instance->battleOptionsReceived; }  // the game server knows of the battle

    static std::string NetRoomVersion();  // players with different versions never meet
    static std::string TemplateNamePrefix();
    static MapId CurrentMap();                                    // throws if the scene isn't a map
    static constexpr float MissileAimingDuration() { return 4; }  // seconds until a warplane's missile has locked on

    // Publishes the local player's vehicle. `stat` has the player's points from before the connection was lost; without it they start at 0.
    static void SetPlayerProperties(const TankData& data, const Shared<PlayerStat>& stat);
    static void DisconnectFor(const std::string& cause);  // reports the cause; it doesn't disconnect

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void WhenDestroyed() override;

    // Spare: nothing calls these.
    static std::string CurrentResourcesFolder();
    static std::string GetResourceFolderForGame(Game game);
    static constexpr bool IsStandAlone() { return false; }

private:
    static constexpr int noTeam = -1, askedForTeam = -2;

    Task<> Start();
    void OnRoomListReceived();
    bool ReturnToLastRoom();
    void JoinNewRoom();
    bool AwaitOpeningRoom();
    bool IsThereOlderRoom();
    Routine GoToOlderRoom();
    Routine JoinRoom_Routine(std::string name, std::string lostSession);
    void OnJoinRoomFailed();
    void OnImMaster(bool hasMadeRoom);
    Routine CheckIfRoomIsOld();
    void BeforeReconnecting();

    void OnNetJoinedRoom();
    Routine OwnFirstSpawn();
    Routine AskForTeam(TankData data);  // ends when matchedTeam has the answer, or when none has come in time
    void GoWithoutTeam();
    TankData MakeTankData() const;
    void OnFirstRequestToMaster(const EventInfo_U& request);
    void OnTeamIdReceived(int team);
    void StartBattleReport(bool roomWasFulled);
    void OnBattleReportAnswered(bool success);
    void RecalcCountryMembers();

    std::string triedRoom;                  // if it refuses the player, another one is chosen; if empty, a refusal ends the battle
    std::vector<std::string> awaitedRooms;  // rooms that weren't open yet when the player came
    double awaitedUntil = 0;
    int roomsGivenUp = 0;  // in favour of older ones
    bool isRoomCreator = false, battleOptionsReceived = false;
    int matchedTeam = noTeam, teamGivenBy = 0;  // `teamGivenBy`: the number of the master who was asked last
    double myJoinRoomTime = -1;
    MapId mapId{};
};
