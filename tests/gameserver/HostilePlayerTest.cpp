#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>

#include "servers/gameserver/Text.h"
#include "tests/gameserver/GameServerTest.h"

// What a changed game may send, and what comes of it.

static constexpr double betweenMails = 300;  // seconds until an address may get the next mail

TEST_F(GameServerTest, PaysABattleWhatItCanHaveBrought) {
    const auto item = [](const char* kind, Json amount) {
        return Json{{"path", "/battle/takeItem"}, {"item", kind}, {"amount", std::move(amount)}};
    };
    const auto kill = [](Json experience) {
        return Json{{"path", "/battle/kill"}, {"victimId", -1}, {"experience", std::move(experience)}};
    };
    const auto buy = [](Json price) {
        return Json{{"path", "/battle/buyBonus"}, {"type", "Attack"}, {"price", {{"value", std::move(price)}}}};
    };
    const Json coin = item("Gold", 1), end = {{"path", "/battle/end"}, {"place", 1}, {"isProperBattleEnd", 1}, {"isEnoughPlayers", true}};

    // The player has 20 gold, 2000 silver, and 8 cans after the battle's start. One more can comes back in a minute, or may be found before
    // that. A minute may bring 1 gold, 200 silver and 100 experience. A kill brings 10 silver, and a battle with a hit 5 experience.
    // 166666670 stands for any number that is far above that.
    const struct {
        const char* what;
        double seconds;
        std::vector<Json> events;
        int gold, silver, experience, fuel;
    } battles[] = {
        {"gold that nobody has is spent, until it runs over", 60, std::vector<Json>(3400, buy(1000000)), 0, 2000, 0, 9},
        {"a price below nothing", 60, {buy(-1000000), buy("-5"), buy(coin)}, 20, 2000, 0, 9},
        {"a kill of somebody who had too much armour", 60, {coin, kill(166666670)}, 21, 2010, 100, 9},
        {"amounts of no kind", 60, {kill("1e9"), item("Silver", coin), item("Silver", "nan"), item("Silver", -7), coin}, 21, 2010, 100, 9},
        {"events of no kind",
         60,
         {"no object", 7, Json{{"path", 5}}, Json{{"path", "/battle/kill"}, {"stats", "none"}}, coin},
         21,
         2010,
         5,
         9},
        {"more events than a battle has", 60, std::vector<Json>(5100, item("Health", 1)), 20, 2000, 0, 9},
        {"a can and a coin in a moment", 1, {item("Fuel", 5), coin, item("Fuel", 5)}, 21, 2000, 0, 9},
    };
    for (const auto& battle : battles) {
        SCOPED_TRACE(battle.what);
        TestGame player(server);
        player.Start();
        const Json started = player.StartBattle();
        now += battle.seconds;
        auto events = battle.events;
        events.push_back(end);
        for (size_t i = 0; i < events.size(); i++)
            if (events[i].is_object()) events[i]["eventId"] = i;
        Fields batch = {{"battleId", started.at("battleId").dump()}};
        for (const Json& event : events) batch.push_back({"events[]", event.dump()});

        Json answer = player.Post("/battle/events", batch);
        EXPECT_EQ(answer["status"], 1);
        if (answer["status"] != 1) continue;
        EXPECT_TRUE(answer["result"]["isProperBattleEnd"]);
        const Json& changes = answer["profileChanges"];
        EXPECT_EQ(changes["Gold"], battle.gold);
        EXPECT_EQ(changes["Silver"].get<int>() - answer["result"].value("/award/value"_json_pointer, 0), battle.silver);
        EXPECT_EQ(changes["Experience"], battle.experience);
        EXPECT_EQ(int(changes["Fuel"].get<double>()), battle.fuel);
    }
    Database database(folder.path / "players.db");
    EXPECT_LT(database.Run("SELECT max(length(battle)) FROM battles").Number(0), 3000) << "new players would fill the disk";
}

TEST_F(GameServerTest, PaysNothingForBattlesOfAMoment) {
    const Json death = {{"path", "/battle/death"}, {"killerId", -1}}, revenge = {{"path", "/battle/kill"}, {"victimId", -1}},
               end = {{"path", "/battle/end"}, {"stats", {{"hits", 5}}}}, found = {{"path", "/battle/takeItem"}, {"amount", 1}};
    Json coin = found, can = found;
    coin["item"] = "Gold";
    can["item"] = "Fuel";

    // Here, ten cans of fuel last for five battles. The first quest, can and coin come early, and no others until their minute is over.
    int battles = 0;
    Json answer;
    for (Json battle = game.StartBattle(); battle["status"] == 1 && battles < 100; battle = game.StartBattle(), battles++) {
        now += 1;
        answer = game.Report(battle, {coin, can, can, can, death, revenge, end});
        EXPECT_EQ(answer["quest"]["current"]["isComplete"], battles == 0);
    }
    EXPECT_EQ(battles, 5);
    EXPECT_EQ(answer["profileChanges"]["Gold"], 21);
    constexpr int atStart = 2000, forQuest = 11, forKill = 4;  // for the first battle, whose 1 s allows a sixtieth of a minute's 200
    EXPECT_EQ(answer["profileChanges"]["Silver"], atStart + forQuest + forKill);
}

TEST_F(GameServerTest, PaysNoFortuneToAGameThatOnlyReports) {
    const auto item = [](const char* kind, int amount) { return Json{{"path", "/battle/takeItem"}, {"item", kind}, {"amount", amount}}; };
    const std::vector<Json> claims = {item("Fuel", 1),
                                      item("Gold", 1000),
                                      item("Silver", 1000000),
                                      item("Experience", 1000000),
                                      {{"path", "/battle/end"}, {"stats", {{"givenDamage", 1000000}}}}};
    now = 1800000000 - 1800000000 % 86400;  // a midnight
    const double midnight = now + day;
    const Json before = game.Profile();
    Json stats;
    constexpr double longestBattle = 610;  // seconds that are paid, and a little more
    while (now + longestBattle < midnight) {
        const Json battle = game.StartBattle();
        now += longestBattle;
        stats = game.Report(battle, claims)["stats"];
        game.Post("/ads/watching/finished", {{"screen", "afterBattle"}});  // doubles the pay of two battles a day
    }
    const Json after = game.Profile();
    // The most that a day may bring.
    EXPECT_EQ(after["Silver"].get<int>() - before["Silver"].get<int>(), 30000);
    EXPECT_EQ(after["Experience"], 15000);
    EXPECT_EQ(after["Gold"].get<int>() - before["Gold"].get<int>(), 200);
    EXPECT_EQ(stats["silverBase"], 0);  // the page shows what was paid
    EXPECT_EQ(stats["experienceVIP"], 0);

    now = midnight + 10;
    EXPECT_EQ(Fight(game, 50)["stats"]["experienceBase"], 50);
}

TEST_F(GameServerTest, ReadsNoFormOfCountlessFields) {
    EXPECT_EQ(game.Post("/chat/getMessages", Fields(9000, {"a", ""}))["status"], 1);
    EXPECT_EQ(game.Post("/chat/getMessages", Fields(11000, {"a", ""}))["error"], badRequest);
}

TEST_F(GameServerTest, TellsOfABattleOnAnotherDevice) {
    game.login = {{"facebook", "7"}, {"socialToken", "proof of 7"}};
    game.Start();
    TestGame tablet(server), stranger(server);
    tablet.login = game.login;
    tablet.Start();
    stranger.Start();
    EXPECT_EQ(game.StartBattle()["playsElsewhere"], false);
    EXPECT_EQ(game.StartBattle()["playsElsewhere"], false);  // the earlier battle was this device's own
    EXPECT_EQ(stranger.StartBattle()["playsElsewhere"], false);
    Json second = tablet.StartBattle();
    EXPECT_EQ(second["playsElsewhere"], true);
    EXPECT_EQ(tablet.Send("/battle/start")["playsElsewhere"], true);  // the same request once more
    now += 1000;                                                      // longer than any battle
    EXPECT_EQ(tablet.StartBattle()["playsElsewhere"], false);
}

TEST_F(GameServerTest, ReadsOldBattlesAndBalancesWithinTheirLimits) {
    Json battle = game.StartBattle();
    now += 60;
    // Numbers that have overflowed, and a battle whose events up to 1000 were counted.
    Database(folder.path / "players.db").RunScript(R"(
        UPDATE battles SET battle = json_set(battle, '$.owedGold', -894967296, '$.events', json('[0, 1000]'));
        UPDATE players SET profile = json_set(profile, '$.Silver', -5, '$.Experience', 3000000000);
    )");
    const Json answer = game.Report(battle, {Json{{"path", "/battle/kill"}}, Json{{"path", "/battle/end"}}});
    EXPECT_EQ(answer["stats"]["frags"], 0) << "it was counted before";
    const Json& changes = answer["profileChanges"];
    EXPECT_EQ(changes["Gold"], 20);
    EXPECT_EQ(changes["Silver"], 0);
    EXPECT_EQ(changes["Experience"], 2000000000);
}

TEST_F(GameServerTest, RefusesTextsThatMisleadTheEye) {
    // No name or message may have these between its letters.
    for (std::string bad : {"\u200e", "\u200f", "\u202e", "\u2066", "\u2069", "e\u0301\u0302\u0303", "\u0e2a\u0e47\u0e47\u0e47"}) {
        EXPECT_FALSE(IsName("ab" + bad + "c", 14)) << bad;
        EXPECT_FALSE(IsLine("ab" + bad + "c", 150)) << bad;
        EXPECT_FALSE(IsMessage("ab" + bad + "c", 300)) << bad;
    }
    // These are invisible, so no name may have them, and no message may consist of them.
    for (std::string invisible : {"\u3164", "\u2800", "\ufe0f", "\u115f", "\u1160", "\uffa0", "\u00ad", "\U000e0041"}) {
        EXPECT_FALSE(IsName("a" + invisible + "b", 14)) << invisible;
        EXPECT_FALSE(IsLine(invisible + " " + invisible, 150)) << invisible;
    }
    for (std::string good : {"Nguye\u0302\u0303n Th\u1ecb", "\u0e1b\u0e35\u0e48\u0e19", "\u05e9\u05dc\u05d5\u05dd", "\u6226\u8eca"})
        EXPECT_TRUE(IsName(good, 14)) << good;
    EXPECT_TRUE(IsLine("I \u2764\ufe0f it", 150));
}

TEST_F(GameServerTest, MailsNobodyMoreThanTheyCanRead) {
    const auto mails = [&] {
        const auto path = folder.path / "mail";
        return std::filesystem::exists(path) ? std::distance(std::filesystem::directory_iterator(path), {}) : 0;
    };
    const auto reg = [&](TestGame& by, const std::string& address = "me@home.org") {
        return by.Post("/player/registration/register", {{"email", address}})["status"].get<int>();
    };

    // 1. An address gets few mails, whoever asks for them, and however it is written.
    std::vector<TestGame> strangers(100, TestGame(server));
    for (TestGame& stranger : strangers) {
        stranger.sender = "192.0.2.1";
        stranger.Start();
    }
    for (int i = 0; i < 20; i++, now += betweenMails - 1)
        reg(strangers[i], i % 2 ? "me@home.org" : "m.e+" + std::to_string(i) + "@home.org");
    // Mail servers may take these for the same address.
    for (auto* address : {"me%home.org@localhost", "home.org!me@localhost", "me@home.org.", "me@\uff48ome.org"})
        EXPECT_EQ(reg(game, address), 0);
    EXPECT_EQ(mails(), 5);  // an address gets no more in a day

    // 2. Neither one player nor a hundred who were made up in a moment may write to many addresses. But players who come from elsewhere or
    // have fought needn't wait for them.
    for (int i = 0; i < 20; i++) reg(strangers[0], std::to_string(i) + "@home.org");
    EXPECT_LE(mails(), 10);  // a player sends no more than 5
    for (TestGame& stranger : strangers) reg(stranger, std::to_string(stranger.id) + "@home.org");
    EXPECT_LE(mails(), 70);  // 60 for one sender, and a few for those who ask for the first time
    EXPECT_EQ(strangers[1].Post("/player/registration/register", {{"email", "new@home.org"}})["error"],
              Http::Error::InternalInvalidChatMessage)
        << "which also means too many mails";
    EXPECT_EQ(reg(game, "new@home.org"), 1);
    Fight(strangers[1], 1000);
    EXPECT_EQ(reg(strangers[1], "mine@home.org"), 1);

    // 3. The owner still gets the address, and asking twice is no mistake.
    now += day;
    std::filesystem::remove_all(folder.path / "mail");
    EXPECT_EQ(reg(game), 1);
    EXPECT_EQ(reg(game), 1);
    ASSERT_EQ(mails(), 1);
    ASSERT_EQ(game.Post("/player/login", {{"email", "me@home.org"}, {"password", PasswordByMail(game.id)}})["status"], 1);
    EXPECT_EQ(reg(strangers.front()), 0);
    EXPECT_EQ(game.Profile()["Email"], "me@home.org");
}

TEST_F(GameServerTest, APlayersFirstMailIsSentThoughTheirNeighboursHaveUsedUpTheirs) {
    std::vector<TestGame> neighbours(15, TestGame(server));
    for (TestGame& one : neighbours) {
        one.sender = "192.0.2.1";
        one.Start();
    }
    const auto reg = [](TestGame& by, const std::string& name) {
        return by.Post("/player/registration/register", {{"email", name + "@home.org"}})["status"].get<int>();
    };
    for (int i = 0; i < 70; i++) reg(neighbours[i % 14], std::to_string(i));
    EXPECT_EQ(reg(neighbours[0], "again"), 0);
    EXPECT_EQ(reg(neighbours[14], "me"), 1);
}

TEST_F(GameServerTest, TheOwnerOfAnAddressGetsItThoughStrangersHaveUsedUpItsMails) {
    for (const std::string name : {"me", "you"}) {
        const std::string address = name + "@home.org";
        for (int i = 0; i < 5; i++, now += betweenMails) {
            TestGame stranger(server);
            stranger.sender = "192.0.2.1";
            stranger.Start();
            const std::string alias = name + "+" + std::to_string(i) + "@home.org";  // it fills the same mailbox
            EXPECT_EQ(stranger.Post("/player/registration/register", {{"email", name == "me" ? address : alias}})["status"], 1);
        }
        EXPECT_EQ(game.Post("/player/registration/register", {{"email", address}})["status"], 1);
        EXPECT_EQ(PasswordByMail(99), "") << "this player hasn't asked";
        EXPECT_EQ(game.Post("/player/login", {{"email", address}, {"password", PasswordByMail(game.id)}})["status"], 1);
        EXPECT_EQ(game.Profile()["Email"], address);
    }
}

TEST_F(GameServerTest, CarriesOutNoRequestThatSomebodyHasRecorded) {
    game.Post("/shop/buyConsumable", {{"consumableId", "1"}});
    const std::string recorded = game.body;
    for (int i = 0; i < 30; i++) game.Post("/shop/buyConsumable", {{"consumableId", "1"}});
    for (int i = 0; i < 300; i++) game.Post("/player/getLevelUpAward");
    now += 3 * day;
    game.body = recorded;
    EXPECT_EQ(game.Send("/shop/buyConsumable")["profileChanges"]["Silver"], 2000 - 31 * 10);
    EXPECT_LE(Database(folder.path / "players.db").Run("SELECT count(*) FROM carriedOut").Number(0), 201) << "it fills the disk";
}

TEST_F(GameServerTest, MailsToStrangersOpenNoProfile) {
    TestGame attacker(server);
    attacker.Start();
    attacker.Post("/player/registration/register", {{"email", "me@home.org"}});
    const std::string mail = ReadFile(*std::filesystem::directory_iterator(folder.path / "mail"));
    EXPECT_NE(mail.find("Player number: " + std::to_string(attacker.id)), std::string::npos);
    for (size_t i = 0; i + 16 <= mail.size(); i++)
        ASSERT_EQ(game.Post("/player/login", {{"email", "me@home.org"}, {"password", mail.substr(i, 16)}})["status"], 0);

    // The owner's own registration works, and the link that the attacker had asked for no longer does.
    const std::string code = mail.substr(mail.find("code=") + 5, 32);
    now += betweenMails;
    game.Post("/player/registration/register", {{"email", "me@home.org"}});
    EXPECT_EQ(game.Post("/player/login", {{"email", "me@home.org"}, {"password", PasswordByMail(game.id)}})["status"], 1);
    server.ReadOrChange([&](const Context& context) { EXPECT_FALSE(FindPasswordLink(context, code)); }, [](auto) {}, "");
}

TEST(GameServer, KeepsOutBannedPlayers) {
    TemporaryFolder folder;
    std::string device, token;
    for (const char* settings : {R"({"signingKey": "key"})", R"({"signingKey": "key", "banned": [1]})"}) {
        WriteSecretFile(folder.path / "settings.json", settings);
        GameServer server(folder.path, "tests/gameserver/content");
        TestGame player(server), other(server);
        if (device.empty()) {
            player.Start();
            device = player.device;
            token = player.token;
            continue;
        }
        player.device = device;
        player.token = token;
        EXPECT_EQ(player.Post("/options/load"), Json({{"status", 0}, {"error", Http::Error::PlayerBanned}}));  // the game says why
        EXPECT_EQ(player.Post("/chat/getMessages"), Json({{"status", 0}, {"error", Http::Error::PlayerBanned}, {"banned", true}}));
        other.Start();
        EXPECT_EQ(other.Post("/chat/getMessages")["status"], 1);
    }
}

TEST_F(GameServerTest, ForgetsPlayersWhoHaveOnlyStartedTheGame) {
    // One has played, one comes back within a day, one is only another player's friend, and one has only sent a picture. The last
    // two are forgotten.
    std::vector<TestGame> players(4, TestGame(server));
    for (TestGame& player : players) {
        player.country = "de";
        player.Start();
    }
    players[0].StartBattle();
    game.Post("/player/addFriend", {{"playerId", std::to_string(players[2].id)}});
    players[3].Post("/upload/screenshot", {{"image", "/9j/4A=="}});
    game.Save({{"Invert", true}}, 100, 1);  // so this one is kept
    now += 0.9 * day;
    players[1].Start();
    now += 0.2 * day;
    TestGame(server).Start();  // a newcomer makes the server look for players to forget

    for (size_t i = 0; i < players.size(); i++) {
        const int before = players[i].id;
        players[i].Start();
        EXPECT_EQ(players[i].id == before, i < 2) << i;
        EXPECT_EQ(players[i].Profile()["Gold"], 20);
    }
    EXPECT_EQ(game.Post("/statistics/friends")["stats"].size(), 1) << "only the player";
    EXPECT_EQ(Database(folder.path / "players.db").Run("SELECT count(*) FROM screenshots").Number(0), 0);
}

TEST_F(GameServerTest, KeepsNobodyOutBecauseOfTheirNeighbours) {
    const auto start = [&](const std::string& sender, const GameServer::Reply& reply, const std::string& device = "") {
        const std::string body = "device=" + device;
        server.Answer("/options/load", Digest({server.TheSettings().signingKey, body}), body, reply, sender);
    };
    const auto getsIn = [&](const std::string& sender, const std::string& device = "") {
        std::promise<bool> status;
        start(sender, [&](auto answer) { status.set_value(Json::parse(answer->body)["status"] == 1); }, device);
        return status.get_future().get();
    };

    // 1. A whole school may start to play at once, but one address can't fill the disk with players.
    constexpr int tried = 600;
    std::atomic<int> answered = 0, accepted = 0;
    for (int i = 0; i < tried; i++)
        start("192.0.2.1", [&](auto answer) {
            accepted += Json::parse(answer->body)["status"] == 1;
            answered++;
        });

    // 2. Players elsewhere don't wait for them.
    EXPECT_TRUE(getsIn("192.0.2.2"));
    EXPECT_LT(answered, tried);
    while (answered < tried) std::this_thread::yield();
    EXPECT_NEAR(accepted, 300, 30);

    // 3. Known players get in from anywhere, and there is no limit if the address isn't known.
    EXPECT_TRUE(getsIn("192.0.2.1", game.device));
    EXPECT_TRUE(getsIn(""));

    // 4. A moment later, the next player gets in: those who were refused have used up nothing.
    std::this_thread::sleep_for(std::chrono::milliseconds(1100));
    EXPECT_TRUE(getsIn("192.0.2.1"));
}

TEST_F(GameServerTest, LeavesTheChatToAllAddresses) {
    std::vector<TestGame> crowd(100, TestGame(server));
    TestGame reader(server);
    reader.Start();
    Fight(reader, 1000);
    reader.Post("/chat/setMessage", {{"room", "country"}, {"message", "Who plays?"}});
    for (TestGame& one : crowd) {
        one.sender = "192.0.2.1";
        one.Start();
        Fight(one, 1000);
    }
    TestGame stranger(server);  // has no token
    stranger.sender = "192.0.2.1";
    for (int i = 0; i < 200; i++) stranger.Post("/chat/setMessage", {{"room", "country"}, {"message", "Buy gold!"}});
    for (TestGame& one : crowd) one.Post("/chat/setMessage", {{"room", "country"}, {"message", "Buy gold!"}});
    const Json room = reader.Post("/chat/getMessages")["messages"]["country"]["messages"];
    EXPECT_EQ(room[0]["message"], "Who plays?");
    EXPECT_NEAR(int(room.size()), 1 + 60, 10) << "an address writes 60 in a moment";
}

TEST_F(GameServerTest, LogsARefusalOfEachPlayerOnceAMinute) {
    const auto linesOf = [&](int requests, const char* path) {
        testing::internal::CaptureStderr();
        for (int i = 0; i < requests; i++) game.Post(path, {{"location", "a\nb"}, {"action", "c"}});
        return std::ranges::count(testing::internal::GetCapturedStderr(), '\n');
    };
    EXPECT_EQ(linesOf(200, "/shop/buyTank"), 1);
    EXPECT_EQ(linesOf(200, "/player/log"), 1);
    now += 60;
    EXPECT_EQ(linesOf(2, "/shop/buyTank"), 2);  // one tells how many were left out
}

TEST_F(GameServerTest, LogsWhoLeavesABattleAndWhy) {
    const Json battle = game.StartBattle();
    now += 34;
    testing::internal::CaptureStderr();
    game.Report(battle, {{{"path", "/battle/end"}, {"isProperBattleEnd", 0}, {"disconnectCause", "Silence\n"}, {"ping", 350}}});
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "player 1 left battle 1 after 34 s: Silence , ping 350 ms\n");
}
