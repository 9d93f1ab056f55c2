#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/InputAction.h"
#include "engine/objects/Component.h"
#include "game/battle/bonuses/BonusType.h"
#include "game/battle/report/BattleOptions.h"
#include "game/battle/report/BattleResult.h"
#include "game/bots/population/BotNames.h"
#include "game/hangar/armory/VehicleInfo.h"

struct Room;
struct TakenItem;
struct VehicleUpgrades;
class JsonPrefs;

namespace Http {
class Response;

// Tells the game server about the local player's battles: the start, then what happens as a queue that goes out in batches,
// then the end. It stands beside Http::Manager and lives as long as the program, so that the last batch arrives from the hangar.
class BattleServer : public Component {
public:
    BattleOptions options;
    BotNames botNames;
    BattleResult result;          // of the last battle
    std::optional<Quest> quest;   // the player's current one
    bool playsElsewhere = false;  // as the server knows it: another device of his is in a battle, too

    static constexpr double patience = 30;            // seconds that a player waits for the answer to a start or an end, whatever is tried
    static constexpr int sendEventsSeconds = 20;      // between batches
    static constexpr int sendEventsRetrySeconds = 2;  // after a failure
    static constexpr int sendEventsRetryCount = 3;    // of the batches that bring the end
    static constexpr size_t mostEventsABatch = 400;   // more would be too long for the server, and never get through

    bool IsWaitingForBattleEnd() const { return isWaitingForBattleEnd; }
    bool IsBattleKnown() const { return battleId > 0; }  // to the game server, which pays for no other

    // Before each battle.
    void PrepareToBattle();

    // The start report. The callback hears whether the server took it.
    void StartBattle(const Room& room, const VehicleUpgrades& vehicleUpgrades, const VehicleInfo::Parameters& vehicleParameters,
                     const std::map<int, int>& consumables, bool isCreateRoom, bool roomWasFulled, Handler<bool> result);
    void StartTimer(double secondsFromStart);  // the battle has really begun

    // What happens to the local player. Others are named by their profile's id.
    void Kill(int victimId, int experience);
    void Death(int killerId);
    void UseConsumable(int consumableId);
    void BuyRespawnBonus(BonusType type, int gold);
    void BuyGameProlongation(int gold);
    void BuyHastenRespawn();

    // The end report. The callback hears whether the server took it; at once false when it never knew of the battle.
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

    int battleId = -1;  // as the server numbers it; -1: it knows of none
    int eventsCounter = 0;
    bool isBattleBegin = false;  // the battle's time runs, and the server is told so

    std::vector<std::string> m_events;  // as they will be sent, oldest first
    size_t m_eventsSendingCount = 0;    // how many of them the batch under way carries
    double m_canSendEvents = 0;         // seconds to the next batch
    bool m_isSendingActive = false;

    // The end report is the last event of a battle.
    bool isWaitingForBattleEnd = false, isEndSending = false;
    bool isEndExpected = false;  // it was a planned one, so the player hears when it can't be reported
    int m_sendEventsRetryCount = 0;
    double latestEnd = 0;  // when the player stops waiting for the report; 0: the battle hasn't ended
    Handler<bool> endFinished;

    // Which controls the player uses, in seconds of this battle.
    void TrackControllers();
    ControllerType lastActiveController = ControllerType::Keyboard;
    std::map<ControllerType, double> controllerTimes;
};
}
