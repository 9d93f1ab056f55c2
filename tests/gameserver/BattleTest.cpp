#include <fstream>

#include "tests/gameserver/GameServerTest.h"

static Fields Start(int map, int fuel) {
    return {{"timestamp", "1"}, {"json", Json({{"mapId", map}, {"fuel", fuel}}).dump()}};
}

static Fields Batch(const Json& battle, const std::vector<Json>& events) {
    Fields fields = {{"timestamp", "1"}, {"battleId", battle["battleId"].dump()}};
    for (auto& event : events) fields.push_back({"events[]", event.dump()});
    return fields;
}

// A Batch sends these events with the ids that they have here; TestGame::Report numbers them again.
static Json Kill(int id, int experience) {
    return {{"path", "/battle/kill"}, {"eventId", id}, {"victimId", -1}, {"experience", experience}};
}

static Json Item(int id, const char* item, int amount) {
    return {{"path", "/battle/takeItem"}, {"eventId", id}, {"item", item}, {"amount", amount}};
}

static Json End(int id, int place = 1) {
    return {{"path", "/battle/end"},  {"eventId", id},           {"place", place},
            {"isProperBattleEnd", 1}, {"isEnoughPlayers", true}, {"stats", {{"shoots", 12}, {"odometer", 40.5}, {"hits", "strange"}}}};
}

TEST_F(GameServerTest, ChargesFuelForABattle) {
    for (auto [map, fuel] : {std::pair(3, 1), {5, 1}, {4, 2}})  // level 5, coming soon, unknown
        EXPECT_EQ(game.Post("/battle/start", Start(map, fuel))["error"], badRequest) << map;

    // Repeating the request brings the same battle.
    Json battle = game.Post("/battle/start", Start(2, 2));
    EXPECT_GT(battle["battleId"], 0);
    EXPECT_EQ(battle["bots"]["names"][0]["countryCode"], "de");
    EXPECT_EQ(game.Send("/battle/start"), battle);
    EXPECT_EQ(battle["profileChanges"]["Fuel"], 8);

    for (int fuel = 0; fuel < 4; fuel++) game.Post("/battle/start", Start(2, fuel));  // a player who was told an older price pays today's
    EXPECT_EQ(game.Post("/battle/start", Start(2, 2))["error"], badRequest);
    now += 120;
    EXPECT_EQ(game.Post("/battle/start", Start(2, 2))["status"], 1);
}

TEST_F(GameServerTest, TellsWhetherAPlayerIsInARoomOnlyOfThatRoom) {
    TestGame other(server);
    other.Start();
    const Json report{{"mapId", 2}, {"fuel", 2}, {"room", {{"name", "Room 7"}}}};
    other.Post("/battle/start", {{"timestamp", "1"}, {"json", report.dump()}});
    for (const auto& [room, isIn] : {std::pair("Room 7", true), {"Room 8", false}, {"", false}})
        EXPECT_EQ(game.Post("/player/info", {{"playerId", std::to_string(other.id)}, {"room", room}})["player"]["isInRoom"], isIn) << room;
    EXPECT_FALSE(game.Post("/player/info", {{"playerId", std::to_string(other.id)}})["player"].contains("isInRoom"));
}

TEST_F(GameServerTest, PaysABattleOnce) {
    Json battle = game.Post("/battle/start", Start(2, 2));
    now += 300;

    // 1. A batch whose answer got lost comes again, with more events.
    EXPECT_EQ(game.Post("/battle/events", Batch(battle, {Kill(0, 50), Item(1, "Silver", 60)}))["status"], 1);
    std::vector<Json> events = {Kill(0, 50), Item(1, "Silver", 60), Kill(2, 30), Item(3, "Gold", 1), Item(4, "Fuel", 1), End(5)};
    Json answer = game.Post("/battle/events", Batch(battle, events));
    EXPECT_EQ(answer["result"]["award"]["value"], 100);
    EXPECT_EQ(answer["stats"]["frags"], 2);
    EXPECT_EQ(answer["stats"]["silverBase"], 60 + 2 * 10) << "found, and for two kills";
    EXPECT_EQ(answer["stats"]["shoots"], 12);
    Json& changes = answer["profileChanges"];
    EXPECT_EQ(changes["Experience"], 50 + 30 + 5) << "two kills, and for taking part";
    EXPECT_EQ(changes["Silver"], 2000 + 100 + 80) << "the award for the place, and the above";
    EXPECT_EQ(changes["Gold"], 20 + 1);
    EXPECT_EQ(changes["Tanks"]["1"]["battlesCount"], 1);

    // 2. The last batch may come again, too. But the battle is over, so nothing new in it counts.
    events.push_back(Kill(6, 1000));
    EXPECT_EQ(game.Post("/battle/events", Batch(battle, events)), answer);

    TestGame other(server);
    other.Start();
    EXPECT_EQ(other.Post("/battle/events", Batch(battle, {Kill(7, 1)}))["error"], badRequest);
}

TEST_F(GameServerTest, AwardsPlacesInATeamOnlyAfterItsVictory) {
    for (auto [enemies, isAwarded] : {std::pair(99, true), {100, false}, {101, false}}) {
        Json battle = game.Post("/battle/start", Start(2, 2)), end = End(1);
        now += 300;
        end.update({{"myTeamScore", 100}, {"enemyTeamScore", enemies}});
        Json answer = game.Post("/battle/events", Batch(battle, {Kill(0, 50), end}));
        EXPECT_EQ(answer["result"].contains("award"), isAwarded) << enemies;
        EXPECT_GT(answer["stats"]["silverBase"], 0) << enemies;
    }
}

// Players are paid for hits, even if they destroy nobody. Damage brings 0.4 silver and 0.1 experience a point, taking part 5 experience,
// and the first two places 100 and 50 silver. All together, that is at most 200 silver and 100 experience a minute.
TEST_F(GameServerTest, PaysForTakingPart) {
    const struct {
        const char* what;
        Json stats, end;
        int award, silver, experience;
    } battles[] = {
        {"four hits", {{"hits", 4}, {"givenDamage", 400}}, {{"place", 2}}, 50, 160, 45},
        {"a guided missile", {{"hitsSaclos", 1}, {"givenDamageSaclos", 200}}, {{"place", 3}}, 0, 80, 25},
        {"two super weapons", {{"hitsAgs", 1}, {"givenDamageAgs", 60}, {"givenDamageMachinegun", 40}}, {{"place", 1}}, 100, 40, 15},
        {"no hit", {{"shoots", 40}}, {{"place", 1}}, 0, 0, 0},
        {"no hit, but a way", {{"odometer", 500}}, {{"place", 1}}, 100, 0, 5},
        {"the same alone", {{"odometer", 500}}, {{"place", 1}, {"isEnoughPlayers", false}}, 0, 0, 0},
        {"leaving early", {{"hits", 4}, {"givenDamage", 400}}, {{"place", 1}, {"isProperBattleEnd", 0}}, 0, 160, 40},
        {"the player who was hit has gone", {{"hits", 4}, {"givenDamage", 400}}, {{"place", 1}, {"isEnoughPlayers", false}}, 100, 160, 45},
        {"a team's defeat", {{"hits", 4}, {"givenDamage", 400}}, {{"place", 1}, {"myTeamScore", 1}, {"enemyTeamScore", 2}}, 0, 160, 45},
        {"more damage than there is", {{"hits", 4}, {"givenDamage", 1e12}}, {{"place", 1}}, 100, 900, 500},
    };
    for (const auto& battle : battles) {
        SCOPED_TRACE(battle.what);
        TestGame player(server);
        player.Start();
        const Json started = player.StartBattle();
        now += 300;
        Json end = End(0);
        end["stats"] = battle.stats;
        end.update(battle.end);
        const Json answer = player.Report(started, {end});
        EXPECT_EQ(answer["result"].value("/award/value"_json_pointer, 0), battle.award);
        EXPECT_EQ(answer["stats"]["silverBase"], battle.silver);
        EXPECT_GE(answer["stats"]["givenDamage"], battle.silver * 10 / 4) << "the page shows less than is paid";
        EXPECT_EQ(answer["profileChanges"]["Silver"], 2000 + battle.award + battle.silver);
        EXPECT_EQ(answer["profileChanges"]["Experience"], battle.experience);
    }
}

TEST_F(GameServerTest, PaysNoMoreThanTheTimeAllows) {
    Json first = game.Post("/battle/start", Start(2, 2)), second = game.Post("/battle/start", Start(2, 2));
    now += 120;

    // Two minutes allow 400 silver, 200 experience and 2 gold, in however many battles.
    std::vector<Json> events = {Kill(0, 1000000), Item(1, "Silver", 1000000), Item(2, "Gold", 1000000), Item(3, "Experience", 500), End(4)};
    testing::internal::CaptureStderr();
    for (auto& battle : {first, second}) {
        Json changes = game.Post("/battle/events", Batch(battle, events))["profileChanges"];
        EXPECT_EQ(changes["Silver"], 2400);
        EXPECT_EQ(changes["Experience"], 200);
        EXPECT_EQ(changes["Gold"], 22);
    }
    // There is a line for the first battle only, because a player gets one such line a minute. Besides what was picked up, it counts 100
    // silver for the place, 10 for the kill, and 5 experience for taking part.
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "player 1 earned 1000110 silver, 1000505 experience, 1000000 gold in battle 1; "
              "the limit for 120 s leaves 400 silver, 200 experience, 2 gold; he is paid what the limit for a day leaves of it: 400 "
              "silver, 200 experience, 2 gold\n");
}

TEST_F(GameServerTest, PaysAGoldRushsPotWhole) {
    const struct {
        const char* what;
        double seconds;
        int counted;  // gold that the game claims: two coins, and the pot if it was won
        int gold;     // paid
        bool hasPot = true;
    } battles[] = {
        {"won at the end", 300, 2 + 90, 2 + 90},   {"lost again", 300, 2, 2},
        {"never taken up", 300, 2 + 90, 2, false}, {"before the time is over", 120, 2 + 90, 2},
        {"more than it holds", 300, 1000, 2 + 90},
    };
    for (const auto& battle : battles) {
        TestGame player(server);
        player.Start();
        const Json started = player.StartBattle();
        now += battle.seconds;
        Json end = End(3);
        end["stats"]["earnedGold"] = battle.counted;
        std::vector<Json> events = {Item(0, "Gold", 1), Item(1, "Gold", 1), end};
        if (battle.hasPot) events.insert(events.begin(), Item(2, "GoldRush", 90));
        EXPECT_EQ(player.Report(started, events)["profileChanges"]["Gold"], 20 + battle.gold) << battle.what;
    }
}

// The server's clock may run in local time, and be put right an hour later.
TEST_F(GameServerTest, PaysForBattlesWhateverTheClockDoes) {
    const auto fight = [&](double change) {
        const Json battle = game.StartBattle();
        now += 120;
        game.Report(battle, {Kill(0, 10)});
        now += 1 + change;
        game.Report(battle, {Kill(1, 10)});
        now += 120;
        const Json stats = game.Report(battle, {Kill(2, 200), End(3)})["stats"];
        now += 60;
        return stats["experienceBase"];
    };
    const int earned = 10 + 10 + 200 + 5;  // three kills, and for taking part
    for (const double change : {0, 3600, 0, -3600, 0, -3600, 0, 100, -100, 0}) EXPECT_EQ(fight(change), earned) << change;
}

TEST_F(GameServerTest, TakesWhatABattleUses) {
    game.Post("/shop/buyConsumable", {{"consumableId", "1"}});
    game.Post("/shop/buyConsumable", {{"consumableId", "2"}});
    Json battle = game.Post("/battle/start", Start(2, 2));
    now += 300;
    auto use = [](int id, int consumable) {
        return Json{{"path", "/battle/useConsumable"}, {"eventId", id}, {"consumableId", consumable}};
    };
    Json bonus = {{"path", "/battle/buyBonus"}, {"eventId", 4}, {"type", "Attack"}, {"price", {{"currency", "Gold"}, {"value", "20"}}}};
    Json changes = game.Post("/battle/events", Batch(battle, {use(0, 1),
                                                              use(1, 2),
                                                              use(2, 77),
                                                              Item(3, "Gold", 3),
                                                              bonus,
                                                              {{"path", "/battle/buyHastenRespawn"}, {"eventId", 5}},
                                                              End(7)}))["profileChanges"];
    EXPECT_EQ(changes["Consumables"]["1"]["count"], 3 - 1);
    EXPECT_EQ(changes["Consumables"]["2"]["count"], 1) << "a super weapon is there for its time, however often it is used";
    // The super weapon had cost one of the player's 20 gold.
    EXPECT_EQ(changes["Gold"], 19 - 20 - 1 + 3) << "the bonus, an earlier respawn, and what was found: two of that were spent at once";
}

TEST_F(GameServerTest, CountsABattleAsAVipsThoughTheStatusEndsInIt) {
    game.Post("/shop/buyKit", {{"kitId", "1"}});  // includes an hour of VIP status
    now += 3590;
    Json battle = game.StartBattle();
    now += 300;
    Json answer = game.Report(battle, {Item(0, "Silver", 100), {{"path", "/battle/buyHastenRespawn"}}, {{"path", "/battle/end"}}});
    EXPECT_EQ(answer["stats"]["isBattleAsVip"], true);
    EXPECT_EQ(answer["profileChanges"]["Silver"], 2000 - 100 + 120);
    EXPECT_EQ(answer["profileChanges"]["Gold"], 20 + 2) << "the earlier respawn was free";
}

TEST_F(GameServerTest, SettlesTheBattleOfAKilledGameAtItsNextStart) {
    game.login = {{"facebook", "7"}, {"socialToken", "proof of 7"}};
    game.Start();
    Json battle = game.StartBattle();
    now += 60;
    game.Report(battle, {Kill(0, 50), Kill(0, 1000)});

    // The player's other device says nothing about this one.
    TestGame tablet(server);
    tablet.login = game.login;
    tablet.Start();
    EXPECT_EQ(tablet.Profile()["Experience"], 0);

    // The server pays for the minute that it was told of, once, and no award for a place.
    now += day;
    for (int start = 0; start < 2; start++) {
        game.Start();
        EXPECT_EQ(game.Profile()["Experience"], 100);
        EXPECT_EQ(game.Profile()["Silver"], 2000 + 2 * 10);
    }
}

TEST(GameServer, TeachesMoreInAVehiclesFirstBattleOfADay) {
    GameServerTest::DataFolder folder;
    std::filesystem::create_directory(folder.path / "catalogues");
    std::ofstream(folder.path / "catalogues/earnings.json") << R"({"earnings": {"firstBattleExperience": 2}})";
    double now = 1800000000;
    GameServer server(folder.path, "tests/gameserver/content");
    server.clock = [&] { return now; };
    TestGame game(server);
    game.Start();

    // The game ends in the first battle of one day, which is paid on the next. That day's first battle is still to come.
    const Json left = game.StartBattle();
    now += 60;
    game.Report(left, {Kill(0, 40)});
    now += GameServerTest::day;
    game.Start();
    EXPECT_EQ(game.Profile()["Experience"], 2 * 40);
    EXPECT_EQ(game.Profile()["DoubleExpTanks"], Json({1}));
    for (const int experience : {2 * 40 + 2 * 40, 2 * 40 + 2 * 40 + 40}) {
        const Json battle = game.StartBattle();
        now += 60;
        EXPECT_EQ(game.Report(battle, {Kill(0, 40), {{"path", "/battle/end"}}})["profileChanges"]["Experience"], experience);
        EXPECT_EQ(game.Profile()["DoubleExpTanks"], Json::array());
    }
}

// The phone died in the middle of a battle, and its player went on with a tablet.
TEST_F(GameServerTest, PaysForABattleAlsoAfterThoseOfAnotherDevice) {
    game.login = {{"facebook", "7"}, {"socialToken", "proof of 7"}};
    game.Start();
    const Json left = game.StartBattle();
    now += 60;
    game.Report(left, {Kill(0, 1000)});
    TestGame tablet(server);
    tablet.login = game.login;
    tablet.Start();
    for (int battle = 0; battle < 4; battle++) Fight(tablet, /*experience=*/0);
    for (int start = 0; start < 2; start++) {
        game.Start();
        EXPECT_EQ(game.Profile()["Experience"], 100) << "its minute, once";
    }
}

// The server was down when the battle ended. The game names the battle at its next start and then reports its end, with the time at
// which it ended.
TEST_F(GameServerTest, PaysForABattleWhoseEndCouldNotBeReported) {
    const Json late = game.StartBattle();
    const double ended = now + 60;
    now += day;
    game.token = game.Post("/options/load", {{"SystemInfo", "{}"}, {"keptBattles", "99," + late["battleId"].dump()}})
                     .at("token");  // 99 is no battle
    const Json next = game.StartBattle();
    now += 60;
    const auto told = [&](const Json& battle, double at) {
        Fields fields = Batch(battle, {Kill(0, 1000), End(1)});
        for (auto& [name, value] : fields)
            if (name == "events[]") {
                Json event = Json::parse(value);
                event["timestamp"] = (long long)at;
                value = event.dump();
            }
        fields[0].second = std::to_string((long long)now);  // the request's own timestamp
        return game.Post("/battle/events", fields)["profileChanges"]["Experience"];
    };
    EXPECT_EQ(told(late, ended), 100);
    EXPECT_EQ(told(late, ended), 100) << "once";
    EXPECT_EQ(told(next, now), 200) << "its own minute";
}
