#pragma once

#include <array>
#include <map>
#include <optional>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/course/BotBehaviours.h"
#include "game/battle/course/PlayerIds.h"
#include "game/battle/report/BotNames.h"
#include "game/link/catalogue/VehicleInfo.h"

class BotAI;
class VehicleController;
struct Kill;
struct TankData;
struct UserVehicle;

// The bots of a battle. Every device keeps lists of them, but only the master adds them to the room, removes them to make way for people,
// and respawns them. When the master leaves, the next one continues with the same bots.
class BotDispatcher : public Component, public PlayerIds {
public:
    static inline Ref<BotDispatcher> Instance;  // null in a battle without bots

    // ---- The brains that this device runs
    void RegisterBotAI(const Ref<BotAI>& botAI);
    void UnregisterBotAI(int playerId) { botDict.erase(playerId); }
    static void BotSubscribes(const Ref<BotAI>& botAI);  // to the hits, kills and bonuses that its behaviour responds to
    static void BotUnsubscribes(const Ref<BotAI>& botAI);

    // ---- How many bots there are. Only the master uses these
    Task<> CheckIfBotsRequired(bool waitBeforeBotCreating = false);  // adds bots up to the minimum, or removes them from an overfull room
    Task<> BotEnterRoutine();                                        // adds a bot now and then, up to the maximum
    void RemoveUnnecessaryBots(int count);                           // from the larger team, the lowest score first
    void RefreshBotCounter();                                        // publishes the number of bots, for matchmaking

    // ---- Creating a bot. The tasks return its player id, or 0, with an error, if it can't be created
    Task<int> CreateBotForCurrentProject();
    Task<int> CreateBot(BotBehaviours behaviour, bool randomEquipment);
    static BotBehaviours SelectRandomBotType();
    static void GiveModuleForBot(const UserVehicle& vehicle, VehicleInfo::Parameters& parameters, ModuleType module,
                                 BotBehaviours behaviour);
    static int GetAveragePlayerLevel();

    // ---- In a team battle: the centre of each side, as seen by the master's player
    static Vec3 EnemiesEpicenter() { return Instance ? Instance->enemiesEpicenter.value_or(Vec3{}) : Vec3{}; }
    static Vec3 FriendsEpicenter() { return Instance ? Instance->friendsEpicenter.value_or(Vec3{}) : Vec3{}; }

    void WhenWoken() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void RemoveBot(int botId);
    static bool IsPlayerBot(int playerId);  // a bot that this device runs

private:
    void Subscribes();
    void OnMainTankAppeared();
    void AfterLocalizationLoaded();
    void OnIamMaster(bool hasMadeRoom);
    void OnNewPlayerConnected();
    void OnNewVehConnected(int playerId);
    void OnVehLeftTheGame(int playerId);
    void OnRoomBusyListTrimmed() { CheckIfBotsRequired(); }  // a place is no longer reserved for a player who lost the connection
    void OnBotKilled(const Kill& kill);
    void OnReconnect() { StopRoutines(); }
    void UnregisterBot(int botId);

    bool IsInCharge() const;  // it still exists, and this device is still the master of a room
    bool AreBotsWanted() const;
    Task<bool> AddBot();  // creates one, and waits until it has joined
    void RespawnIfDead(const Ref<VehicleController>& bot) const;
    Routine RespawnAfterWait(int botId);
    Routine RespawnDeadBots();
    void StartEpicenters();
    Routine UpdatingEpicenters();

    int GroupOfNewBots() const;  // of the vehicles that they drive
    Shared<VehicleInfo> ChooseVehicle() const;
    TankData MakeTankData(const VehicleInfo& model, int playerId, BotBehaviours behaviour, bool randomEquipment);
    BotName ChooseName();

    std::map<int, Ref<BotAI>> botDict;  // the brains that this device runs, by player id
    std::map<int, Ref<VehicleController>> allBots;
    std::array<std::vector<Ref<VehicleController>>, 2> teamBots;   // in the order in which they joined
    std::map<int, std::vector<Shared<VehicleInfo>>> vehicleInfos;  // those that bots may drive, by group
    std::optional<BotNames> tutorialBotNames;
    Task<> settingsLoading;
    bool waitingForBotsInProgress = false;  // the room is being filled
    int lastEntering = 0;                   // the number of the latest BotEnterRoutine; older ones end
    std::optional<Vec3> enemiesEpicenter, friendsEpicenter;
    Routine updatingEpicenters;
};
