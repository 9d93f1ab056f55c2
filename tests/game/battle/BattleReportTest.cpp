#include "game/battle/report/BattleServer.h"

#include <climits>

#include "engine/device/UnexpectedErrors.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/battle/report/KeptReports.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "tests/game/link/TestServer.h"

namespace {
constexpr int bot = -901, experience = 20;  // the id of a bot's profile is its number in the room, negated

struct BattleReport : TestServer {
    Ref<Http::BattleServer> report = Http::BattleServer::Instance();

    BattleReport() {
        Log::MayTell({"Can't update quest: a quest of unknown type"});
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        answers["/battle/start"] = {R"({"status": 1, "battleId": 5, "options": {"BonusDispatcher": {"bonusesInRoom": 7}},
            "bots": {"names": [{"name": "Bob", "countryCode": "DE"}]}, "quest": {"quest": {"type": "no such"}}})"};
        answers["/battle/events"] = {R"({"status": 1, "result": {"place": 2}, "stats": {"hits": 7, "shoots": 9},
            "quest": {"current": {"id": 3, "type": "no such"}, "isAllCompleted": true}})"};
        report->PrepareToBattle();
    }
    void AskForStart(std::optional<bool>& taken) {  // `taken`: whether the server accepts it
        Room room{"room"};
        room.properties = {{RoomKey::map, 2}, {RoomKey::level, 1}, {RoomKey::mode, 1}};
        report->StartBattle(room, /*vehicleUpgrades=*/{}, /*vehicleParameters=*/{}, /*consumables=*/{}, /*isCreateRoom=*/true,
                            /*roomWasFulled=*/true, {&*report, [&](bool success) { taken = success; }});
    }
    void Start() {
        std::optional<bool> taken;
        AskForStart(taken);
        ASSERT_TRUE(Await([&] { return taken.has_value(); }));
        EXPECT_TRUE(*taken);
        StepFrame(Http::BattleServer::sendEventsSeconds + 1);  // so that the next event goes out at once
    }
    // The events of a request, each with its id: "/battle/kill 0 /battle/death 1 ".
    std::string Events(size_t request) const {
        constexpr std::string_view field = "events%5B%5D=";  // events[]
        std::string body = Bodies().at(request), events;
        for (size_t at = 0; (at = body.find(field, at)) != body.npos;) {
            at += field.size();
            const Json event = ParseJson(UrlDecoded(body.substr(at, body.find('&', at) - at)).value());
            events += event["path"].get<std::string>() + " " + event["eventId"].dump() + " ";
        }
        return events;
    }
    // Waits up to 200 s of the game's time, which take only a few real ones.
    template <class Condition>
    static bool AwaitLong(const Condition& isSo) {
        for (int steps = 0; steps < 2000 && !isSo(); ++steps) Wait(0.1);
        return isSo();
    }
    // Waits until so many requests have come, including the one for the start.
    bool Asked(size_t requests) {
        return AwaitLong([&] { return Bodies().size() >= requests; });
    }
    // Kept reports are sent while the game has a session.
    static void BeginSession() { Http::Manager::SessionToken("of this run"); }
    static void EndSession() { Http::Manager::SessionToken(""); }
    static void Wait(double seconds) {  // in steps, so that answers can arrive in between
        for (; seconds > 0; seconds -= 0.1) {
            StepFrame(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(3));
        }
    }
};
}

TEST_F(BattleReport, ALostAnswerToTheStartIsAskedForAgainByTheSameRequest) {
    const auto answer = std::exchange(answers["/battle/start"], {"", 502});
    std::optional<bool> taken;
    AskForStart(taken);
    ASSERT_TRUE(Asked(2));
    EXPECT_FALSE(taken);
    EXPECT_EQ(Bodies()[0], Bodies()[1]);
    Wait(1);  // until it is answered
    answers["/battle/start"] = answer;
    EXPECT_TRUE(AwaitLong([&] { return taken == true; }));
}

TEST_F(BattleReport, NobodyWaitsLongForABattleThatCanNotStart) {
    answers["/battle/start"] = {"", 502};
    std::optional<bool> taken;
    const double start = Now::realTime;
    AskForStart(taken);
    ASSERT_TRUE(AwaitLong([&] { return taken.has_value(); }));
    EXPECT_FALSE(*taken);
    EXPECT_NEAR(Now::realTime - start, Http::BattleServer::patience, 3);
}

TEST_F(BattleReport, AfterALongPauseTheGameHearsWhatWasAnsweredMeanwhile) {
    std::optional<bool> taken;
    AskForStart(taken);
    StepFrame(0.02);
    Now::realTime += 2 * Http::BattleServer::patience;  // no frames run meanwhile, but the clock does
    ASSERT_TRUE(Await([&] { return taken.has_value(); }));
    EXPECT_TRUE(*taken);
}

TEST_F(BattleReport, EventsGoOutInBatchesAndNoneIsLost) {
    Start();
    EXPECT_EQ(report->options.bonusDispatcher.bonusesInRoom, 7);
    EXPECT_EQ(report->botNames.GetName(/*uniqueForBattle=*/false)->Country, "de");
    EXPECT_FALSE(report->quest) << "an unknown one stops nothing";

    // 1. A refused request is repeated, together with newer events.
    answers["/battle/events"].status = 500;
    report->Kill(bot, experience);
    ASSERT_TRUE(Asked(2));
    report->Death(/*killerId=*/8);
    Wait(0.5);
    answers["/battle/events"].status = 200;
    Wait(2.5);  // the game tries again after 2 s
    ASSERT_TRUE(Asked(3));
    EXPECT_EQ(Events(1), "/battle/kill 0 ");
    EXPECT_EQ(Events(2), "/battle/kill 0 /battle/death 1 ");

    // 2. The battle's end doesn't wait for the next batch, and its answer brings the result.
    Wait(0.5);
    std::optional<bool> ended;
    report->UseConsumable(3);
    report->EndBattle("cause", {&*report, [&](bool success) { ended = success; }});
    EXPECT_TRUE(report->IsWaitingForBattleEnd());
    ASSERT_TRUE(Await([&] { return ended.has_value(); }));
    EXPECT_TRUE(*ended);
    EXPECT_EQ(Events(3), "/battle/useConsumable 2 /battle/end 3 ");
    EXPECT_EQ(report->result.place, 2);
    EXPECT_EQ(report->result.Accuracy(), 77) << "7 of 9, without the fraction";
    EXPECT_FALSE(report->result.quest) << "an unknown one is left out, and the rest is kept";
    EXPECT_TRUE(report->result.isAllQuestsCompleted);
    EXPECT_FALSE(report->IsWaitingForBattleEnd());
}

TEST_F(BattleReport, ALateAnswerDoesNotUndoAQuest) {
    answers["/battle/start"] = {R"({"status": 1, "battleId": 5, "quest": {"quest": {"type": "collect", "name": "Hits", "amount": 5}}})"};
    answers["/battle/events"] = {R"({"status": 1, "result": {"place": 2},
        "quest": {"current": {"quest": {"type": "collect", "name": "Hits", "amount": 5}, "progress": 3}}})"};
    Start();
    EXPECT_TRUE(log.Has(Log::Level::Error, "There is no 'bots' section"));
    BattleStatisticsManager::BattleStats()[BattleCounter::Hits] = 5;
    Quest ofAnotherType = report->quest.value();
    ofAnotherType.type = static_cast<Quest::Type>(7);
    EXPECT_FALSE(ofAnotherType.CheckQuestComplete());
    ASSERT_TRUE(report->quest->CheckQuestComplete());

    bool ended = false;
    report->EndBattle("cause", {&*report, [&](bool) { ended = true; }});
    ASSERT_TRUE(Await([&] { return ended; }));
    EXPECT_TRUE(report->quest->isComplete) << "or it would be completed a second time";
}

TEST_F(BattleReport, TheEndIsTriedFourTimes) {
    std::optional<bool> ended;
    const Handler<bool> finished{&*report, [&](bool success) { ended = success; }};
    report->EndBattle("refused at the door", finished);
    EXPECT_EQ(ended, false) << "the server never knew of the battle";

    Start();
    ended.reset();
    answers["/battle/events"].status = 500;
    report->Kill(bot, experience);
    report->EndBattle("cause", finished);
    ASSERT_TRUE(AwaitLong([&] { return ended.has_value(); }));
    Wait(5);
    EXPECT_FALSE(*ended);
    EXPECT_EQ(Bodies().size(), 5u) << "the start, and the end four times";
    EXPECT_EQ(report->result.place, 100) << "no place is known";
    EXPECT_TRUE(log.Has(Log::Level::Error, "Battle result load failed!"));

    // Now the report is kept, and sent once when the server is back.
    EXPECT_EQ(Http::KeptReports::Battles(), "5");
    BeginSession();
    ASSERT_TRUE(Asked(6));
    EXPECT_EQ(Http::KeptReports::Battles(), "5");
    answers["/battle/events"].status = 200;
    ASSERT_TRUE(AwaitLong([] { return Http::KeptReports::Battles().empty(); }));
    const size_t told = Bodies().size();
    Wait(12);  // kept reports are tried every 5 s
    EndSession();
    EXPECT_EQ(Events(told - 1), "/battle/kill 0 /battle/end 1 ");
    EXPECT_EQ(Bodies().size(), told);
}

TEST_F(BattleReport, ALongBattleThatWasKeptGoesOutInBatchesThatTheServerTakes) {
    Http::KeptReports::Keep(5, std::vector<std::string>(900, "1"));  // events of one letter: the test's server takes no long forms
    BeginSession();
    ASSERT_TRUE(AwaitLong([] { return Http::KeptReports::Battles().empty(); }));
    EndSession();
    std::vector<int> sizes;
    for (const std::string& body : Bodies()) {
        sizes.push_back(0);
        for (size_t at = 0; (at = body.find("events", at)) != body.npos; ++at) ++sizes.back();
    }
    EXPECT_EQ(sizes, (std::vector{400, 400, 100}));
}

TEST_F(BattleReport, AKeptReportThatTheServerFailsOnHoldsUpNoOther) {
    answers["/battle/events"].status = 500;
    Http::KeptReports::Keep(5, {"\"first\""});
    Http::KeptReports::Keep(6, {"\"second\""});
    BeginSession();
    ASSERT_TRUE(
        AwaitLong([&] { return std::ranges::any_of(Bodies(), [](const std::string& body) { return body.find("second") != body.npos; }); }));
    answers["/battle/events"].status = 200;
    EXPECT_TRUE(AwaitLong([] { return Http::KeptReports::Battles().empty(); }));
    EndSession();
}

// Players and battles have the same ids on different hosts' servers.
TEST_F(BattleReport, IsKeptForTheHostWhereTheBattleWas) {
    const std::string address = ServerSettings::Current().regions[0].gameServer;
    Http::KeptReports::Keep(5, {"1"});
    UseServer(address, "another host's");  // hosts are told apart by their signing keys
    EXPECT_EQ(Http::KeptReports::Battles(), "");
    Http::KeptReports::Forget(5);  // the other host's battle 5, not the first one's
    BeginSession();
    Wait(6);  // long enough for a try
    EndSession();
    EXPECT_TRUE(Bodies().empty());
    UseServer(address, key);
    EXPECT_EQ(Http::KeptReports::Battles(), "5");
}

// Neither events left over from an earlier battle nor its late answer affect the next one.
TEST_F(BattleReport, BattlesDoNotMix) {
    Start();
    answers["/battle/events"].seconds = 0.3;
    report->Kill(bot, experience);
    ASSERT_TRUE(Asked(2));
    report->Kill(bot - 1, experience);
    report->PrepareToBattle();
    report->Death(1);
    Start();
    ASSERT_TRUE(Asked(4));
    EXPECT_EQ(Events(3), "/battle/death 0 ");
}

TEST(BattleCounters, LifetimeTotalsNeverTurnOver) {
    auto& battle = BattleStatisticsManager::BattleStats();
    battle[BattleCounter::Shoots] = 9;
    battle[BattleCounter::Hits] = 7;
    battle[BattleCounter::MaxKillsInARowPerBattle] = 4;
    battle[BattleCounter::GivenDamage] = 811;
    battle[BattleCounter::GivenDamage_SACLOS] = 1002;
    Log::Record log;
    BattleStatisticsManager::SetOverallBattleStatsDictionary(R"({"TotalShoots": 0, "TotalFrags": 3000000000})");
    EXPECT_TRUE(log.Has(Log::Level::Error, "outside the range of the Int32 type"));
    battle[BattleCounter::Frags] = 5;
    BattleStatisticsManager::CalcOverallBattleStatistics();
    auto& overall = BattleStatisticsManager::OverallBattleStats();
    EXPECT_EQ(overall["TotalFrags"], INT_MAX);
    EXPECT_EQ(overall["OverralAccuracy"], 78) << "7 of 9, rounded";
    EXPECT_EQ(overall["MaxKillsInARow"], 4);
    EXPECT_EQ(overall["TotalGivenDemage"], 811 + 1002) << "by all weapons";
    EXPECT_EQ(BattleStatisticsManager::CountedForQuest("GivenDamage"), 811 + 1002);
    EXPECT_EQ(overall["BattlesCount"], 0) << "it didn't end properly";
}
