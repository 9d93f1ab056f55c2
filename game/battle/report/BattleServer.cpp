#include "game/battle/report/BattleServer.h"

#include <iomanip>
#include <sstream>

#include "engine/input/InputPlayer.h"
#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/ScoreCounter.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/battle/report/EventBatch.h"
#include "game/battle/report/KeptReports.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/controls/Input.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleValue.h"

namespace Http {
namespace {
int preparations = 0;  // counts battles, so that a late answer from the last one is ignored

long long TimeStamp() {
    return static_cast<long long>(GameData::CurrentTimeStamp());
}

// The player's counters are sent with every event.
Json CounterSnapshot() {
    Json snapshot;
    for (const auto& [counter, name] : ReportedCounters()) snapshot[name] = BattleStatisticsManager::BattleStats()[counter];
    if (const auto vehicle = BattleController::MyVehicle()) snapshot[ReportedCounters().at(BattleCounter::Mileage)] = vehicle->Odometer;
    return snapshot;
}

Json DescribeRoom(const Room& room) {
    return {{"name", room.name},
            {"maxPlayers", room.mostPlayers},
            {"isOpen", room.open},
            {"isVisible", room.visible},
            {"summary", room.ToString()}};
}

Json DescribePlayer(const VehicleInfo::Parameters& parameters) {
    Json player = {{"teamId", GameManager::MatchedTeam()},
                   {"isVip", ProfileInfo::IsPlayerVIP()},
                   {"isNewbie", ProfileInfo::IsNewbie()},
                   {"level", ProfileInfo::Level()}};
    for (const VehicleValue& value : VehicleValue::FromCatalogue()) {
        const float reported = CollectionExtensions::GetValueOrDefault(parameters, value.source);
        player[value.reportedAs] = (std::ostringstream() << std::setprecision(7) << reported).str();
    }
    return player;
}
}

Ref<BattleServer> BattleServer::Instance() {
    SceneObject& beside = Manager::Instance()->object;
    if (!beside.Get<BattleServer>()) beside.Add<BattleServer>()->object.Add<KeptReports>();
    return beside.Get<BattleServer>();
}

void BattleServer::WhenWoken() {
    Dispatcher::Subscribe(EventId::ItemTaken, this, &BattleServer::OnItemTaken);
}

// Events left over from an earlier battle mustn't be reported as part of this one. A batch that is still under way ends by itself, so
// m_isSendingActive isn't reset.
void BattleServer::PrepareToBattle() {
    ++preparations;
    battleId = -1;
    eventsCounter = 0;
    options = {};
    result = {};
    quest.reset();
    playsElsewhere = false;
    endFinished = {};
    m_events.clear();
    m_eventsSendingCount = 0;
    isWaitingForBattleEnd = isEndSending = false;
    latestEnd = 0;
}

// ---- Start

// Repeats the request after a failure, so that nobody has to leave a battle because an answer got lost or the server restarted. The server
// recognises a repeated request, and counts it once.
// When `patience` is over, the callback gets a null answer. An offline battle begins without an answer, so there it asks only once.
static Task<> AskUntilAnswered(Shared<Request> request, Handler<const Shared<Response>&> answered) {
    constexpr double pause = 2;
    const int battle = preparations;
    for (const double latest = Now::time + BattleServer::patience;; co_await Seconds(pause)) {
        const auto asking = Manager::Send(request);
        co_await Until{[&] { return !asking.Running() || Now::time > latest; }};
        if (battle != preparations) co_return;
        const auto answer = asking.Running() ? Shared<Response>() : request->GetResponse();
        // InternalServerError also means that no answer came.
        const bool mayRepeat = answer && answer->HaveErrors && answer->ServerError == Error::InternalServerError;
        if (!mayRepeat || Realtime().OfflineMode() || Now::time + pause > latest) co_return answered(answer);
    }
}

void BattleServer::StartBattle(const Room& room, const VehicleUpgrades& vehicleUpgrades, const VehicleInfo::Parameters& vehicleParameters,
                               const std::map<int, int>& consumables, bool isCreateRoom, bool roomWasFulled, Handler<bool> callback) {
    isBattleBegin = roomWasFulled;  // otherwise StartTimer tells the server when it begins
    const int mapId = RoomProperties(room.properties).Map();
    Json inBattle = Json::object();
    for (const auto& [id, amount] : consumables) inBattle[std::to_string(id)] = std::to_string(amount);
    const Json report = {{"tank", vehicleUpgrades.ToDictionary()},
                         {"room", DescribeRoom(room)},
                         {"map", ToString(static_cast<MapId>(mapId))},
                         {"mapId", mapId},
                         {"player", DescribePlayer(vehicleParameters)},
                         {"level", RoomProperties(room.properties).Level()},
                         {"mode", int(RoomProperties(room.properties).Mode())},
                         {"fuel", ProfileInfo::FuelRequired},
                         {"punVersion", "1.87"},  // the version of the room client; the server has always been sent this one
                         {"protocolVersion", GameManager::NetRoomVersion()},
                         {"isCreateRoom", isCreateRoom},
                         {"consumablesInBattle", inBattle},
                         {"timeStarted", isBattleBegin ? 0 : -1},  // seconds after the player joined; -1: not yet
                         {"ping", Realtime().RoundTripTime()}};

    const auto request = Manager::CreateRequest("/battle/start");
    request->Form.Add("timestamp", std::to_string(TimeStamp()));
    request->Form.Add("json", ToJsonString(report));
    const auto answered = [this, callback](const Shared<Response>& answer) {
        if (!answer || answer->HaveErrors) return callback(false);
        battleId = answer->Prefs.ValueInt("battleId", -1);
        if (answer->Prefs.Contains("options")) {
            JsonPrefs prefs = answer->Prefs;
            prefs.BeginGroup("options/BonusDispatcher");
            options = {.loaded = true, .bonusDispatcher = BonusDispatcher::FromPrefs(prefs)};
        }
        botNames = BotNames(answer->Prefs);
        quest = ReadQuest(answer->Prefs, "quest");
        playsElsewhere = answer->Prefs.ValueBool("playsElsewhere");
        controllerTimes.clear();
        callback(true);
        m_canSendEvents = sendEventsSeconds;
    };
    AskUntilAnswered(request, {this, answered});
}

void BattleServer::StartTimer(double secondsFromStart) {
    if (std::exchange(isBattleBegin, true)) return;
    Enqueue(BattlePath::begin, {{"timeStarted", int(secondsFromStart)}});
}

// ---- Events

void BattleServer::Kill(int victimId, int experience) {
    BattleStatisticsManager::CountKill();
    if (ProfileInfo::IsBattleTutorial()) return;  // lessons pay nothing
    Enqueue(BattlePath::kill,
            {{"victimId", victimId}, {"experience", experience}, {"killsInARow", BattleStatisticsManager::KillsInARow()}});
}

void BattleServer::Death(int killerId) {
    Enqueue(BattlePath::death, {{"killerId", killerId}});
}

void BattleServer::UseConsumable(int consumableId) {
    Enqueue(BattlePath::useConsumable, {{"consumableId", consumableId}});
}

void BattleServer::BuyRespawnBonus(BonusType type, int gold) {
    Enqueue(BattlePath::buyBonus, {{"type", ToString(type)}, {"price", ProfileInfo::Price::Gold(gold).ToDictionary()}});
}

void BattleServer::BuyGameProlongation(int gold) {
    Enqueue(BattlePath::buyProlongation,
            {{"duration", GameData::ProlongTimeAddition}, {"price", ProfileInfo::Price::Gold(gold).ToDictionary()}});
}

void BattleServer::BuyHastenRespawn() {
    Enqueue(BattlePath::buyHastenRespawn, Json::object());
}

void BattleServer::OnItemTaken(const TakenItem& taken) {
    if (taken.takerId != BattleController::MyPlayerId() || ProfileInfo::IsBattleTutorial()) return;
    Enqueue(BattlePath::takeItem, {{"item", ToString(taken.type)}, {"amount", taken.amount}});
}

// An event contains the state at this moment, not the state when it is sent.
void BattleServer::Enqueue(const std::string& path, Json event) {
    event["stats"] = CounterSnapshot();
    event["ping"] = Realtime().RoundTripTime();
    event["timestamp"] = TimeStamp();
    event["timeInBattle"] = int(BattleController::TimeInBattleEngine());
    event["timeInBattlePhoton"] = int(BattleController::TimeInBattleNet());
    event["path"] = path;
    event["eventId"] = eventsCounter++;
    m_events.push_back(ToJsonString(event));
}

// ---- Batches

void BattleServer::EachFrame() {
    if (battleId <= 0) return;
    TrackControllers();
    m_canSendEvents -= Now::realFrameTime;
    if (m_canSendEvents < 0 && !m_isSendingActive && !m_events.empty()) SendEvents();
}

void BattleServer::SendEvents() {
    m_isSendingActive = true;
    m_eventsSendingCount =
        SendEventBatch(battleId, m_events, {this, &BattleServer::OnEventsAnswered}, {this, &BattleServer::OnEventsFailed});
    isEndSending = isWaitingForBattleEnd && m_eventsSendingCount == m_events.size();
}

void BattleServer::OnEventsAnswered(const Response& answer) {
    m_isSendingActive = false;
    m_events.erase(m_events.begin(), m_events.begin() + long(std::exchange(m_eventsSendingCount, 0)));
    const bool endIsWaiting = isWaitingForBattleEnd && !isEndSending;
    m_canSendEvents = endIsWaiting ? -1 : sendEventsSeconds;

    UpdateQuest(answer.Prefs);
    if (!std::exchange(isEndSending, false)) return;
    KeptReports::Forget(battleId);
    result = BattleResult::FromPrefs(answer.Prefs);
    FinishEnd(true);
}

// During a battle, events are kept until the server accepts them. At the end the player is waiting, so after some attempts they go on
// without a result, and KeptReports tells the server later.
void BattleServer::OnEventsFailed() {
    m_isSendingActive = isEndSending = false;
    m_canSendEvents = sendEventsRetrySeconds;
    if (!isWaitingForBattleEnd || (--m_sendEventsRetryCount >= 0 && Now::time < latestEnd)) return;
    m_events.clear();
    m_eventsSendingCount = 0;
    DT::LogError("Battle result load failed!");
    if (isEndExpected) MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("PhotonDisconnect"));
    FinishEnd(false);
}

void BattleServer::UpdateQuest(const JsonPrefs& answer) {
    // During a battle the quest's state is at "quest/current", in the battle's result at "quest". Its member "quest" names the task.
    const std::string key = answer.Contains("quest/current") ? "quest/current" : "quest";
    if (!quest || !answer.Contains(key + "/quest")) return;  // the day's quests are done
    const auto changed = ReadQuest(answer, key);
    if (!changed) return;
    const bool wasComplete = quest->isComplete;
    // The mileage shown is the game's own count, which is ahead of the server's.
    if ((changed->progress == quest->progress && changed->isComplete == wasComplete) || changed->type == Quest::Type::Mileage) return;
    // The game's count of kills in a row is ahead, too: the server reports the battle's longest series, and the player may have begun a new
    // one.
    if (changed->type == Quest::Type::MaxKillsInARowPerBattle && !changed->isComplete) return;
    if (wasComplete && !changed->isComplete) return;  // the answer is about events from before the game saw it completed

    quest = changed;
    Dispatcher::Send(EventId::BattleQuestUpdated);
    if (changed->isComplete && !wasComplete) Dispatcher::Send(EventId::QuestCompleted, EventInfo_I(changed->type));
}

// ---- End

void BattleServer::EnqueueEnd(const std::string& disconnectCause) {
    auto& stats = BattleStatisticsManager::BattleStats();
    double total = 0;
    for (const auto& [controller, seconds] : controllerTimes) total += seconds;
    Json controllerStats = Json::object();
    for (const auto& [controller, seconds] : controllerTimes) controllerStats[ToString(controller)] = float(seconds / total);

    Json report = {{"place", BattleStatisticsManager::MyVehicleRank},
                   {"isProperBattleEnd", stats[BattleCounter::ProperEndBattle]},
                   {"isPhotonDisconnect", stats[BattleCounter::PhotonDisconnect]},
                   {"isEnoughPlayers", BattleStatisticsManager::IsEnoughPlayers},
                   {"disconnectCause", disconnectCause},
                   {"controllerStats", controllerStats}};
    if (GameData::IsTeamMode()) {
        report["myTeamScore"] = ScoreCounter::FriendTeamScore;
        report["enemyTeamScore"] = ScoreCounter::EnemyTeamScore;
    }
    Enqueue(BattlePath::end, std::move(report));
    KeptReports::Keep(battleId, m_events);  // until the server has it
}

void BattleServer::EndBattle(const std::string& disconnectCause, Handler<bool> finished) {
    if (battleId <= 0) return finished(false);  // an empty handler does nothing
    if (finished) endFinished = finished;       // a second call without one leaves the first one's
    isEndExpected = BattleStatisticsManager::BattleStats()[BattleCounter::ProperEndBattle] == 1 ||
                    disconnectCause == Disconnect::BattleConnectManager::NORMAL_DISCONNECT_CAUSE;
    isWaitingForBattleEnd = true;
    m_canSendEvents = -1;
    m_sendEventsRetryCount = sendEventsRetryCount;
    latestEnd = Now::time + patience;
    EnqueueEnd(disconnectCause);
}

// A phone may end a paused game without notice. Then the next start reports what the player had done, and ends the battle.
void BattleServer::WhenPaused(bool paused) {
    if (battleId <= 0 || latestEnd > 0) return;
    if (!paused) return KeptReports::Forget(battleId);
    EnqueueEnd("The game was closed");
    m_events.pop_back();  // only the saved copy contains this end, because the player may come back
    --eventsCounter;
}

void BattleServer::FinishEnd(bool success) {
    isWaitingForBattleEnd = false;
    std::exchange(endFinished, {})(success);
}

// On a desktop, the on-screen controls are pressed with the mouse, and count as the mouse.
void BattleServer::TrackControllers() {
    if (!BattleController::PlayerInBattle()) return;
    const auto player = Bravik::Input::InputPlayer();
    for (const EnumEntry& entry : EnumEntries(ControllerType{})) {
        const auto controller = static_cast<ControllerType>(entry.value);
        const bool isMouseOnScreen = lastActiveController == ControllerType::Mouse && controller == ControllerType::Custom;
        if (player->IsActive(controller) && !isMouseOnScreen) lastActiveController = controller;
    }
    controllerTimes[lastActiveController] += Now::realFrameTime;
}
}
