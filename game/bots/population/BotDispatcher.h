#pragma once

#include <array>
#include <map>
#include <optional>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/net/ViewId.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/bots/brain/BotBehaviours.h"
#include "game/bots/population/BotNames.h"
#include "game/hangar/armory/VehicleInfo.h"

class BotAI;
class VehicleController;
struct Kill;
struct TankData;
struct UserVehicle;

// The bots of a battle. Everybody keeps lists of them; the master alone fills the room with them, takes them out to make way for
// people, and brings the destroyed ones back. When he leaves, the next master goes on with the same bots.
class BotDispatcher : public Component {
public:
    static inline Ref<BotDispatcher> Instance;  // none in a battle without bots

    // ---- Who is a bot
    static constexpr int DEFAULT_BOT_ID = 900;  // a bot's player id is this plus the id of its NetworkView
    static bool IsBotId(int playerId) { return playerId >= DEFAULT_BOT_ID; }
    void RegisterBotAI(const Ref<BotAI>& botAI);
    void UnregisterBotAI(int playerId) { botDict.erase(playerId); }
    static void BotSubscribes(const Ref<BotAI>& botAI);
    static void BotUnsubscribes(const Ref<BotAI>& botAI);

    // ---- Layers: each bot has one of "Bot1" to "Bot9" to itself
    static int BotsCommonMask();
    static int GetNewBotLayer();  // 0 and an error when all are taken
    static int GetBotsLayerMaskForTeam(int teamId);

    // ---- How many there are. All of this is the master's
    Task<> CheckIfBotsRequired(bool waitBeforeBotCreating = false);  // fills the room up to the least number, or empties it to the most
    Task<> BotEnterRoutine();                                        // adds one now and then, up to the highest number
    void RemoveUnnecessaryBots(int count);                           // of the larger team, the worst first
    static void RemoveBot(const Ref<VehicleController>& bot);
    void RemoveBot(int botId);
    static bool IsLeaving(int playerId);  // it stays in all lists until the frame in which it was removed has ended
    void RefreshBotCounter();             // writes into the room how many there are

    // ---- Making one. The tasks give its player id; 0, and an error, when it can't be made
    static std::map<BotBehaviours, int> botTypePriorities;  // weights; set with each choice of a room
    Task<int> CreateBotForCurrentProject();
    Task<int> CreateBot(BotBehaviours behaviour, bool randomEquipment);
    static BotBehaviours SelectRandomBotType();
    static void GiveModuleForBot(const UserVehicle& vehicle, VehicleInfo::Parameters& parameters, ModuleType module,
                                 BotBehaviours behaviour);
    static int GetAveragePlayerLevel();

    // ---- In a team battle: the middle of either side, as the master's player sees them
    static Vec3 EnemiesEpicenter() { return Instance ? Instance->enemiesEpicenter.value_or(Vec3{}) : Vec3{}; }
    static Vec3 FriendsEpicenter() { return Instance ? Instance->friendsEpicenter.value_or(Vec3{}) : Vec3{}; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    static bool IsPlayerBot(int playerId);  // one that this client runs

private:
    void Subscribes();
    void OnMainTankAppeared();
    void AfterLocalizationLoaded();
    void OnIamMaster(bool hasMadeRoom);
    void OnNewPlayerConnected();
    void OnNewVehConnected(int playerId);
    void OnVehLeftTheGame(int playerId);
    void OnRoomBusyListTrimmed() { CheckIfBotsRequired(); }  // a place is no longer kept for somebody who has dropped
    void OnBotKilled(const Kill& kill);
    void OnReconnect() { StopRoutines(); }
    void UnregisterBot(int botId);

    bool IsInCharge() const;  // still there, and still the master of a room
    bool AreBotsWanted() const;
    Task<bool> AddBot();  // makes one, and waits until it has joined
    Routine RespawnAfterWait(int botId);
    Routine RespawnDeadBots();
    void StartEpicenters();
    Routine UpdatingEpicenters();

    Shared<VehicleInfo> ChooseVehicle() const;
    TankData MakeTankData(const VehicleInfo& model, int playerId, BotBehaviours behaviour, bool randomEquipment);
    BotName ChooseName();
    static void ForgetSpawnEvent(ViewId view);  // so that those who come later don't make this bot

    std::map<int, Ref<BotAI>> botDict;  // those that this client runs, by player id
    std::map<int, Ref<VehicleController>> allBots;
    std::array<std::vector<Ref<VehicleController>>, 2> teamBots;   // in the order of their joining
    std::map<int, std::vector<Shared<VehicleInfo>>> vehicleInfos;  // what bots may drive, by group
    std::optional<BotNames> tutorialBotNames;
    Task<> settingsLoading;
    bool waitingForBotsInProgress = false;  // the room is being filled
    int lastEntering = 0;                   // of the BotEnterRoutines; those before it end
    std::optional<Vec3> enemiesEpicenter, friendsEpicenter;
    Routine updatingEpicenters;
};
