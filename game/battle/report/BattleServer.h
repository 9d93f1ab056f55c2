#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/InputAction.h"
#include "engine/objects/Component.h"
#include "game/battle/report/BattleOptions.h"
#include "game/battle/report/BattleResult.h"
#include "game/battle/report/BotNames.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "rules/BonusType.h"

struct Room;
struct TakenItem;
struct VehicleUpgrades;
class JsonPrefs;

namespace Http {
class Response;

// Reports the local player's battles to the game server: the start, then a queue of events that is sent in batches, then the end. It sits
// beside Http::Manager and lives as long as the program, so the last batch can be sent from the hangar.
class BattleServer : public Component {
public:
    static Ref<BattleServer> Instance();  // created on first use

    BattleOptions options;
    BotNames botNames;
    BattleResult result;          // of the last battle
    std::optional<Quest> quest;   // the player's current one
    bool playsElsewhere = false;  // the server says that the player is also in a battle on another device

    static constexpr double patience = 30;            // seconds; the longest wait for the answer to a start or an end, with all retries
    static constexpr int sendEventsSeconds = 20;      // between batches
    static constexpr int sendEventsRetrySeconds = 2;  // after a failure
    static constexpr int sendEventsRetryCount = 3;    // for batches that contain the end
    static constexpr size_t mostEventsABatch = 400;   // a longer one would be too large for the server, and never get through

    bool IsWaitingForBattleEnd() const { return isWaitingForBattleEnd; }
    bool IsBattleKnown() const { return battleId > 0; }  // to the game server, which pays for no others

    // Called before each battle.
    void PrepareToBattle();

    // The start report. The callback gets true if the server accepted it. `roomWasFulled`: the battle begins at once, because bots fill the
    // room.
    void StartBattle(const Room& room, const VehicleUpgrades& vehicleUpgrades, const VehicleInfo::Parameters& vehicleParameters,
                     const std::map<int, int>& consumables, bool isCreateRoom, bool roomWasFulled, Handler<bool> result);
    // Tells the server how many seconds the player was in the room before the battle began, unless it knows that already.
    void StartTimer(double secondsFromStart);

    // Events of the local player. Other players are identified by their profile's id.
    void Kill(int victimId, int experience);
    void Death(int killerId);
    void UseConsumable(int consumableId);
    void BuyRespawnBonus(BonusType type, int gold);
    void BuyGameProlongation(int gold);
    void BuyHastenRespawn();

    // The end report. The callback gets true if the server accepted it, and false at once if it never knew of the battle.
    void EndBattle(const std::string& disconnectCause, Handler<bool> finished = {});

    void WhenWoken() override;
    void EachFrame() override;
    void WhenPaused(bool paused) override;
    void WhenQuitting() override { WhenPaused(true); }

private:
    void Enqueue(const std::string& path, Json event);
    void EnqueueEnd(const std::string& disconnectCause);
    void SendEvents();
    void OnEventsAnswered(const Response& answer);
    void OnEventsFailed();
    void UpdateQuest(const JsonPrefs& answer);
    void FinishEnd(bool success);
    void OnItemTaken(const TakenItem& taken);

    int battleId = -1;  // the server's number for it; -1 if it knows of none
    int eventsCounter = 0;
    bool isBattleBegin = false;  // the battle's time runs, and the server knows it

    std::vector<std::string> m_events;  // as they will be sent, oldest first
    size_t m_eventsSendingCount = 0;    // how many of them are in the batch under way
    double m_canSendEvents = 0;         // seconds to the next batch; below 0: it is due
    bool m_isSendingActive = false;

    // The end report is the last event of a battle.
    bool isWaitingForBattleEnd = false, isEndSending = false;
    bool isEndExpected = false;  // it was planned, so the player sees a message if it can't be reported
    int m_sendEventsRetryCount = 0;
    double latestEnd = 0;  // when the player stops waiting for the report; 0: the battle hasn't ended
    Handler<bool> endFinished;

    // For how many seconds of this battle the player used each kind of controls.
    void TrackControllers();
    ControllerType lastActiveController = ControllerType::Keyboard;
    std::map<ControllerType, double> controllerTimes;
};
}
