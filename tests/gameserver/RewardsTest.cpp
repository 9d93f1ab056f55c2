#include <thread>

#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Profile.h"
#include "tests/gameserver/GameServerTest.h"

TEST_F(GameServerTest, GivesADailyBonusOnceADay) {
    // The four days of a cycle bring 1, 2, 3 and 4 gold. Players who miss a day don't get the last bonus: here the fourth visit begins a
    // new cycle, and so does the fifth, because the four days are long over.
    const struct {
        int daysLater, day, missed, inARow;
    } visits[] = {{0, 1, 0, 1}, {1, 2, 0, 2}, {2, 3, 1, 1}, {1, 1, 0, 2}, {9, 1, 0, 1}};
    int gold = 20;
    for (auto [daysLater, number, missed, inARow] : visits) {
        now = double(EndOfDay(now)) + (daysLater ? (daysLater - 1) * day : -1);  // the first second of that day, or the last of today
        EXPECT_EQ(game.Profile()["DailyBattleBonus"], Json({{"day", number}, {"missed", missed}, {"isAvailable", true}}));
        gold += number;
        for (int i = 0; i < 2; i++) {
            Json changes = game.Post("/player/getDailyBattleBonus")["profileChanges"];
            EXPECT_EQ(changes["Gold"], gold);
            EXPECT_EQ(changes["DaysInARow"], inARow);
            EXPECT_EQ(changes["DailyBattleBonus"], Json({{"day", number}, {"missed", missed}, {"isAvailable", false}}));
        }
    }

    // Any answer brings the new day, once to each device, whichever device was first.
    TestGame other = game;
    other.Start();
    other.Profile();
    now += day;
    for (TestGame* device : {&game, &other}) {
        EXPECT_EQ(device->Post("/chat/getMessages")["profileChanges"]["NextDayServerTime"], EndOfDay(now));
        EXPECT_FALSE(device->Post("/chat/getMessages").contains("profileChanges"));
        device->Post("/gamble/wheel/roll");  // stores the profile as of the new day
    }
}

TEST_F(GameServerTest, PaysOnceHoweverManyDevicesAsk) {
    Fight(game, 1000);  // level 3
    int sector = game.Post("/gamble/wheel/roll")["profileChanges"]["WheelOfFortune"]["sector"];
    game.Post("/shop/creditPurchase", {{"receipt", "1 kit"}});
    std::vector<std::jthread> devices;
    for (int i = 1; i <= 8; i++)
        devices.emplace_back([device = game, i]() mutable {
            device.requests = i * 20;  // numbers of its own, or these would count as the same requests sent again
            for (auto* path :
                 {"/player/getDailyBattleBonus", "/player/getLevelUpAward", "/player/getNewbieGoldKitReward", "/gamble/wheel/reward"})
                device.Post(path);
        });
    devices.clear();
    Json profile = game.Profile();
    const int kit = 10, dailyBonus = 1, levels = 1 + 2, kitsDaily = 5;
    EXPECT_EQ(profile["Gold"], 20 + kit + dailyBonus + levels + kitsDaily + sector) << "the wheel's sectors bring 1 to 6 gold";
    EXPECT_EQ(profile["Silver"], 2000 + 200 + 300) << "for levels 2 and 3";
    EXPECT_EQ(profile["LastLevelUpAward"], 3);

    // The kit brings gold on two days, so once more tomorrow. On the third day there is none, and the answer must say so, or the game would
    // go on asking.
    for (int sinceToday : {5, 5}) {
        now += day;
        const Json answer = game.Post("/player/getNewbieGoldKitReward");
        EXPECT_EQ(answer["profileChanges"]["Gold"], profile["Gold"].get<int>() + sinceToday);
        EXPECT_EQ(answer["profileChanges"]["GoldKitAwardIsObtained"], true);
    }
}

TEST_F(GameServerTest, TurnsTheWheelAsOftenAsItMay) {
    auto roll = [&] { return game.Post("/gamble/wheel/roll"); };
    Json wheel = roll()["profileChanges"]["WheelOfFortune"];
    EXPECT_EQ(wheel["attempts"], 1);
    EXPECT_EQ(wheel["timeout"], now + 600 - gameTimeStart);
    EXPECT_EQ(roll()["profileChanges"]["WheelOfFortune"], wheel);  // no second draw for a prize that waits
    // Ten minutes apart, and twice a day; a status of 0 is a refusal.
    for (auto [later, status] : {std::pair(599.0, 0), {1.0, 1}, {600.0, 0}, {day, 1}}) {
        game.Post("/gamble/wheel/reward");
        now += later;
        EXPECT_EQ(roll()["status"], status) << later;
    }
}

TEST_F(GameServerTest, PaysThreeQuestsADay) {
    auto kill = [](int victim) { return Json{{"path", "/battle/kill"}, {"victimId", victim}}; };
    auto end = [](int hits) { return Json{{"path", "/battle/end"}, {"stats", {{"hits", hits}}}}; };
    Json death = {{"path", "/battle/death"}, {"killerId", -5}};
    auto play = [&](std::vector<Json> events) {
        Json battle = game.StartBattle();
        now += 120;
        return game.Report(battle, events);
    };

    // 1. The quests are, one after the other, five hits, a revenge and two kills in a row, for 11, 22 and 33 silver; a kill brings 10. Each
    // must be done within one battle, and is paid only once if two battles had the same one.
    EXPECT_EQ(play({end(4)})["quest"]["current"]["isComplete"], false);
    Json first = game.StartBattle(), second = game.StartBattle();
    EXPECT_EQ(first["quest"]["quest"]["type"], "Collect");
    now += 60;
    for (auto& battle : {first, second}) EXPECT_EQ(game.Report(battle, {end(5)})["profileChanges"]["Silver"], 2000 + 11);
    EXPECT_EQ(play({kill(-5), death, kill(-6), end(0)})["profileChanges"]["Silver"], 2011 + 2 * 10) << "two kills, but no revenge";
    Json changes = play({death, kill(-5), end(0)})["profileChanges"];
    EXPECT_EQ(changes["Silver"], 2031 + 10 + 22);
    EXPECT_EQ(changes["Quests"][1]["isComplete"], true);
    EXPECT_EQ(changes["Quests"][2]["isComplete"], false);
    Json ofNextLife = kill(2);
    ofNextLife["killsInARow"] = 1;
    EXPECT_EQ(play({kill(1), ofNextLife, end(0)})["quest"]["current"]["isComplete"], false) << "after a death that isn't reported";

    // 2. The last quest is paid even if midnight comes first, and the new day's quests are open.
    now = double(EndOfDay(now)) - 60;
    Json last = game.StartBattle();
    EXPECT_EQ(game.Report(last, {kill(1), kill(2)})["quest"]["current"]["isComplete"], true);
    now += 61;
    changes = game.Report(last, {})["profileChanges"];
    EXPECT_EQ(changes["Quests"][0]["isComplete"], false);
    EXPECT_FALSE(changes.contains("Gold") || changes.contains("Silver")) << "what kills and the quest bring is paid at the battle's end";
    Json result = game.Report(last, {end(0)});
    EXPECT_EQ(result["quest"]["all"]["value"], 3) << "gold for all three of a day";
    EXPECT_EQ(result["profileChanges"]["Gold"], 20 + 3);
    EXPECT_EQ(result["profileChanges"]["Quests"][0]["isComplete"], false);
}

TEST(GameServer, AQuestForDamageCountsWhatThePageShows) {
    GameServerTest::DataFolder folder;
    std::filesystem::create_directory(folder.path / "catalogues");
    std::ofstream(folder.path / "catalogues/quests.json")
        << R"({"first": [{"name": "Hits", "remove": true}, {"name": "GivenDamage", "amount": 600, "reward": "11 silver", "vipReward": "1 gold"}]})";
    GameServer server(folder.path, "tests/gameserver/content");
    TestGame game(server);
    game.Start();
    const Json counters = {{"givenDamage", 300}, {"givenDamageSaclos", 200}, {"givenDamageMachinegun", 101}};
    const Json answer = game.Report(game.StartBattle(), {{{"path", "/battle/end"}, {"stats", counters}}});
    EXPECT_EQ(answer["quest"]["current"]["progress"], 601);
    EXPECT_EQ(answer["stats"]["givenDamage"], 601);
}

TEST_F(GameServerTest, AwardsAWeeksBestOnce) {
    std::vector<TestGame> players(12, TestGame(server));
    for (size_t i = 0; i < players.size(); i++) {
        players[i].country = i == 11 ? "nz" : "de";
        players[i].Start();
        Fight(players[i], 400 - int(i));
    }
    Json boards = players[11].Post("/statistics/setScore")["stats"]["week"];
    EXPECT_EQ(boards["country"]["name"], "New Zealand");
    EXPECT_EQ(boards["country"]["leaderBoard"].size(), 1);
    EXPECT_EQ(boards["world"]["leaderBoard"][0]["countryCode"], "de");
    now = double(EndOfWeek(now));

    // The world's first three get 40, 30 and 20 gold, the next seven 10, and a country's first 9. Neither the order in which players come
    // back nor what others earn meanwhile changes that.
    Fight(players[10], 400);
    const struct {
        int player, inWorld, atHome, gold;  // places that are paid
    } awards[] = {{11, 0, 1, 9}, {10, 0, 0, 0}, {9, 10, 0, 10}, {0, 1, 1, 40 + 9}, {2, 3, 0, 20}, {3, 4, 0, 10}};
    for (auto [player, inWorld, atHome, gold] : awards) {
        Json copy = players[player].Profile();
        EXPECT_EQ(copy["Gold"], 20 + gold) << player;
        EXPECT_EQ(copy["weeklyAwards"].value("/world/0/place"_json_pointer, 0), inWorld) << player;
        EXPECT_EQ(copy["weeklyAwards"].value("/country/0/place"_json_pointer, 0), atHome) << player;
        EXPECT_EQ(copy["weeklyAwards"].contains("region"), inWorld == 1) << player;
    }

    // The award is paid once, and shown until the player has seen it. A save has its own number, and that of the save on which it builds.
    now += 7 * day;
    Json copy = players[0].Profile();
    EXPECT_EQ(copy["Gold"], 20 + 40 + 9);
    for (const char* area : {"world", "country"}) {
        const Json seen = copy["weeklyAwards"].at(area)[0].at("id");
        copy = players[0].Save({{"SeenWeeklyAwards", Json::array({seen})}}, 1, 0).at("profile").at("data");
        EXPECT_FALSE(copy["weeklyAwards"].contains(area));
    }
    EXPECT_EQ(players[10].Profile()["Gold"], 20 + 40 + 9) << "the best of the week after";

    // Older games don't say what the player has seen. Their next save counts as that.
    EXPECT_TRUE(players[4].Save({{"LaunchesCount", 2}}, 2, 1).at("profile").at("data")["weeklyAwards"].contains("world"));
    players[4].Save({{"LaunchesCount", 3}}, 3, 2);
    EXPECT_FALSE(players[4].Profile()["weeklyAwards"].contains("world"));
}

TEST_F(GameServerTest, AClockThatWasAheadCostsNoDays) {
    const auto pays = [&] {  // the day's bonus, a turn of the wheel, a quest and a battle
        const int gold = game.Post("/player/getDailyBattleBonus")["profileChanges"]["Gold"];
        EXPECT_EQ(game.Post("/gamble/wheel/roll")["status"], 1);
        game.Post("/gamble/wheel/reward");
        Json battle = game.StartBattle();
        now += 60;
        Json answer =
            game.Report(battle, {{{"path", "/battle/kill"}, {"experience", 50}}, {{"path", "/battle/end"}, {"stats", {{"hits", 5}}}}});
        EXPECT_EQ(answer["quest"]["current"]["isComplete"], true);
        EXPECT_EQ(answer["stats"]["experienceBase"], 50);
        return gold;
    };
    pays();
    now += 30 * day;
    const int gold = pays();
    game.Post("/shop/buyModule", {{"tankId", "1"}, {"module", "Armor"}});
    now -= 29 * day;
    EXPECT_GE(pays(), gold);
    EXPECT_EQ(game.Profile()["Tanks"]["1"]["moduleLevels"]["Armor"], 1);

    // The player has taken two of the four bonuses, and may take the others while the clock is ahead again. Once it is right again, a
    // new cycle begins.
    for (auto [daysLater, number] : {std::pair(1, 3), {1, 4}, {-2, 1}}) {
        now += daysLater * day;
        EXPECT_EQ(game.Post("/player/getDailyBattleBonus")["profileChanges"]["DailyBattleBonus"]["day"], number);
    }
}
