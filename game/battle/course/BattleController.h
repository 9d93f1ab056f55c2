#pragma once

#include <map>
#include <queue>
#include <string>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "game/battle/course/PlayerStat.h"
#include "game/battle/course/TankData.h"
#include "game/foundation/events/EventId.h"
#include "game/link/profile/GameDataModes.h"
#include "rules/BonusType.h"

class AudioClip;
class Map;
class NetworkView;
class VehicleController;
class VehicleEffect;
struct CallInfo;
struct EventInfo;
struct EventInfo_IE;
struct HelicopterKill;
struct PlayerAction;
struct TakenItem;
namespace Physics {
struct Hit;
}

// Runs one battle, and knows who is in it. Its registries are empty outside a battle.
class BattleController : public Component, public RealtimeListener {
public:
    // Timeouted: the player's time in the battle is over. AlreadyInBattle: the master has removed the player. Nothing uses Manually.
    INNER_ENUM(EndBattleCause, Timeouted, Manually, Inactivity, ApplicationPaused, AlreadyInBattle, FinishedTutorial)
    INNER_ENUM(BattleEvent, BotSpawn = 2, BonusSpawn = 3, BattleItemSpawn = 4)  // codes of the room server's events
    INNER_ENUM(VehiclesSet, AllExcludeBots, AllInDeathMatchOrYourTeamExcludeBots)
    struct AfterRespawnBonus {
        BonusType type;
        int price;  // in gold; nothing reads it
    };

    static inline Ref<BattleController> Instance;

    // All vehicles in the battle by player id; bots start at 900. A vehicle adds itself when it is ready.
    static std::map<int, Ref<VehicleController>> allVehicles;
    static std::map<int, Shared<TankData>> vehicleData;  // the same records that the vehicles hold
    static std::map<int, Shared<PlayerStat>> gameStat;
    static const std::map<int, Shared<PlayerStat>>& GameStat() { return gameStat; }
    static std::map<int, Shared<PlayerStat>> FinalStat();  // once the battle is over: also of those who left before

    // What the player brought.
    static std::map<int, int> battleInventory;                         // consumable id to amount
    static inline std::vector<int> consumableSlots, superWeaponSlots;  // ids, as set in the hangar; -1: empty

    static Ref<VehicleController> Vehicle(int playerId);  // null if there is none
    static std::vector<int> GetVehiclesIdList(VehiclesSet set);
    void ForgetPlayerData(int playerId);

    // For the master: removes a bot from the room. Its vehicle stays in the registries until the end of that frame.
    static void RemoveBot(const Ref<VehicleController>& bot);
    static bool IsLeaving(int playerId);  // a bot that has been removed, but is still here

    // The local player.
    static Ref<VehicleController> MyVehicle() { return myVehicle; }
    static void SetMainVehicle(const Ref<VehicleController>& vehicle);
    static int MyPlayerId() { return myPlayerId; }  // -1 outside a battle
    static int MyPlayerTeamId() { return Instance ? myPlayerTeamId : 0; }
    static bool PlayerInBattle() { return playerInBattle; }  // the player's vehicle has appeared, and the battle hasn't ended
    static int LastOffender() { return lastOffender; }       // who last destroyed the player; 0 after revenge

    // The state of the battle.
    bool IsReady = false;      // vehicles can be made
    Task<> LoadAllVehicles();  // throws when the player's own is missing
    static bool IsBattleFinished() { return !Instance || Instance->isBattleFinished; }
    GameData::GameMode BattleMode{};
    bool IsTeamMode() const { return BattleMode == GameData::GameMode::Team; }

    // The clock, in seconds. It starts when the player's vehicle first appears, and stops while the connection is lost.
    static int TimeRemaining();
    static float SecondsRemaining() { return battleDuration - TimeInBattleNet(); }
    static float TimeInBattleEngine() { return Instance ? Instance->timeInBattleEngine : 0; }  // counted by frames
    static float TimeInBattleNet() { return Instance ? Instance->timeInBattleNet : 0; }  // by the room server's clock; this one decides
    static bool IsLastBattleEnding();  // players who leave now belong to the battle before the local player's
    float DeltaTimeNet();              // since the last call; 0 after a jump

    int CurrentProlongPrice() const { return currentProlongPrice; }  // in gold
    void ProlongGameForMoney();                                      // the caller tells the server, which takes the money
    void ProlongGameForFree(float seconds);

    // The end. Each player's battle ends separately.
    bool NormalDisconnect = false;                                   // the coming disconnection is on purpose
    static bool BattleAccomplished() { return battleAccomplished; }  // the player stayed until the end
    static void BattleAccomplished(bool value) { battleAccomplished = value; }
    void CheckIfBattleAccomplished();
    static void EndBattle(EndBattleCause cause);
    static void ExitToHangar(bool normalExit);

    // Creates a mine, a shield or a super weapon on this device, some frames later.
    void BattleItemSpawn(std::string templateName, Vec3 position, Quat rotation, int viewId, NetValue::Array data,
                         double usedAt = Realtime().Time());

    // Layers.
    static int HitMask() { return hitMask; }  // what a shot may hit
    static int TerrainLayerMask() { return terrainMask; }
    static int ParallelWorldLayer() { return parallelWorldLayer; }
    static int PlayerLayer() { return playerLayer; }
    static int CommonVehicleMask();
    static bool CheckHit(int mask, const Physics::Hit& hit);  // a weak spot only counts on a vehicle whose layer is in the mask

    // What the scene gives it.
    Shared<AudioClip> bonusGetSound;
    Ref<::Map> map;
    static Shared<AudioClip> BonusGetSound();
    Ref<::Map> Map() const { return map; }
    Ref<NetworkView> NetView() const { return netView; }

    // While the player's vehicle is destroyed.
    static void RememberBonus(BonusType type, int price);  // bought for its next life
    static void AfterCountdown();                          // begins that life

    void WhenWoken() override;
    void EachFrame() override;
    void WhenPaused(bool paused) override;
    void WhenDestroyed() override;

    // From the room server.
    void EventRaised(uint8_t code, const NetValue& content, CallInfo from) override;
    void RoomPropertiesChanged(const NetValue::Table& written, int sender) override;
    void PlayerPropertiesChanged(const RoomPlayer& player, const NetValue::Table& changed) override;
    void OnPlayerPropertiesChanged(int playerId, const NetValue::Table& changed);  // also for bots
    static void ApplyProperty(const Ref<VehicleController>& vehicle, const std::string& key, const NetValue& value);

    // Spare: nothing calls these.
    static int EnemyLayer() { return enemyLayer; }
    static bool BattleIsOver() { return !Instance; }
    static bool CheckPlayersCount() { return true; }
    static double MyCreationTime() { return Instance ? Instance->myCreationTime : -1; }  // on the room server's clock
    // For debugging: into the log.
    static void ShowRoomInfo();
    static void ShowRoomCountryInfo();
    // Takes a vehicle out of play whose time is over, before its player has left the room.
    void VehicleOutOfTime(int playerId);

private:
    void BeforeReconnecting();

    // Spawning.
    void VehicleSpawn(std::string templateName, Vec3 position, Quat rotation, int viewId, TankData data, int superWeaponId, int vehicleId,
                      CallInfo call);
    Task<> SpawnVehicle(std::string templateName, Pose pose, int viewId, std::string name, NetValue::Array data);
    void SpawnBot(const NetValue::Table& content);
    void SpawnBonus(const NetValue::Table& content);
    void SpawnBattleItem(const NetValue& content, CallInfo from);
    Routine BattleItemSpawnRoutine(std::string templateName, Pose pose, int viewId, NetValue::Array data, double usedAt);

    // Clock and end.
    void AdvanceClock();
    void TellResults();
    static void ExitToHangarAfterDisconnect();
    void OnJoinedRoom();
    void OnMainTankAppeared();
    void OnTankConnected();
    void OnTroubleDisconnect();

    // Kills, respawn, effects.
    void OnVehicleKilled(EventId id, EventInfo* info);
    void OnHelicopterKilled(const HelicopterKill& kill);
    void OnVehicleRespawned(int playerId);
    void OnTankLeftTheGame(int playerId);
    void OnItemTaken(const TakenItem& taken);
    void OnShellEffect(const EventInfo_IE& hit);
    void OnVehicleEffectRequest(const EventInfo_IE& request);
    void OnVehicleEffectApplied(const EventInfo_IE& applied);
    void OnVehicleEffectCancelled(const PlayerAction& cancelled);
    void CountDeath(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker);
    void CountKill(const Ref<VehicleController>& victim, const Ref<VehicleController>& attacker);
    void CelebrateKill(const Ref<VehicleController>& victim);
    static void ConvertBotsPropertyToPlayers(const std::string& key, const NetValue& value, std::map<int, NetValue::Table>& bots);

    static inline Ref<VehicleController> myVehicle;
    static inline int myPlayerId = -1, myPlayerTeamId = 0;
    static inline bool playerInBattle = false, battleAccomplished = false;
    static inline int lastOffender = 0;
    static inline int hitMask = 0, terrainMask = 0, parallelWorldLayer = 0, playerLayer = 0, enemyLayer = 0;
    static inline float battleDuration = 0;
    static std::queue<AfterRespawnBonus> afterRespawnBonuses;

    Ref<NetworkView> netView;
    std::map<std::string, Ref<SceneObject>> m_vehicles;  // templates by name
    bool roomWasFulled = false;                          // despite the name: the clock runs, however many players there are
    bool isBattleFinished = false;
    float timeInBattleEngine = 0, timeInBattleNet = 0;
    double previousNetTime = -1, myCreationTime = -1;  // on the room server's clock
    double battleAccomplishedTime = 0;                 // likewise; a player who is still there by then has stayed until the end
    double roomCreated = 0;                            // likewise; tells a room from its replacement, which has the same name
    double firstAppearance = INFINITY;                 // of the player's vehicle, in real time, because a new room server has another clock
    int currentProlongPrice = 0;
};
