#include "servers/gameserver/storage/Store.h"

#include <chrono>
#include <future>

#include "tests/gameserver/GameServerTest.h"

TEST(Store, KeepsWhatSucceededAndNothingElse) {
    TemporaryFolder folder;
    constexpr int threads = 16, changes = 50;
    {
        Store store(folder.path / "players.db");
        std::vector<std::thread> players;
        for (int player = 0; player < threads; player++)
            players.emplace_back([&] {
                for (int i = 0; i < changes; i++) {
                    auto change = [&](Database& database) {
                        database.Run("INSERT INTO players (profile) VALUES (?)", "it's one");
                        if (i % 2) throw std::logic_error("taken back");
                    };
                    if (i % 2)
                        EXPECT_THROW(store.Change(change), std::logic_error);
                    else
                        store.Change(change);
                }
            });
        for (auto& player : players) player.join();
    }
    Database database(folder.path / "players.db");
    EXPECT_EQ(database.Run("SELECT count(*) FROM players WHERE profile = ?", "it's one").Number(0), threads * changes / 2);
}

TEST(Store, ManyChangesOfOneDoNotHoldUpTheOthers) {
    TemporaryFolder folder;
    std::string done;
    std::promise<void> begun, all;
    {
        Store store(folder.path / "players.db");
        store.Change([&](Database&) { begun.set_value(), all.get_future().wait(); }, [](auto) {});
        begun.get_future().wait();
        const auto change = [&](const char* whose) { store.Change([](Database&) {}, [&done, whose](auto) { done += whose; }, whose); };
        for (const char* whose : {"a", "a", "a", "b", "", "a", "", "c"}) change(whose);  // "" is nobody's, and leaves no mark
        all.set_value();
    }
    EXPECT_EQ(done, "abcaaa") << "one of each, and then the others";
}

TEST(Store, APlayerWhoReadsMuchKeepsNoThreadFromTheOthers) {
    TemporaryFolder folder;
    Store store(folder.path / "players.db");
    // Whatever is read at once is read on the caller's own thread.
    const auto isReadAtOnce = [&](const char* whose) {
        std::promise<std::thread::id> thread;
        store.ReadOrChange([](Database&) { std::this_thread::sleep_for(std::chrono::milliseconds(10)); },
                           [&](auto) { thread.set_value(std::this_thread::get_id()); }, whose);
        return thread.get_future().get() == std::this_thread::get_id();
    };
    int atOnce = 0;
    for (int i = 0; i < 100; i++) atOnce += isReadAtOnce("a");
    EXPECT_GT(atOnce, 0);
    EXPECT_LT(atOnce, 30);  // of 10 ms each; the reader's share is 0.2 s at once
    EXPECT_TRUE(isReadAtOnce("b"));
}

TEST_F(GameServerTest, SaysThatADamagedDatabaseIsToBeRestored) {
    Database(folder.path / "players.db").Run("UPDATE players SET profile = '{'");
    testing::internal::CaptureStderr();
    game.Post("/chat/getMessages");
    EXPECT_NE(
        testing::internal::GetCapturedStderr().find("players.db: the profile of player 1 can't be read. The file is damaged: restore"),
        std::string::npos);

    TemporaryFolder other;
    WriteSecretFile(other.path / "players.db", std::string(10000, 'x'));
    try {
        Store store(other.path / "players.db");
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("players.db: file is not a database. The file is damaged: restore"), std::string::npos)
            << error.what();
    }
}

TEST_F(GameServerTest, AnswersWhatChangesNothingWithoutTheDisk) {
    Database other(folder.path / "players.db");
    other.Run("BEGIN IMMEDIATE");  // from here on a write would wait, and fail
    now += 7 * day;                // a new day and a new week alone write nothing either
    for (auto* path : {"/chat/getMessages", "/statistics/setScore", "/statistics/friends"}) EXPECT_EQ(game.Post(path)["status"], 1) << path;
    EXPECT_EQ(game.Profile()["Gold"], 20);  // a new player's
}

TEST(Store, OpensTheFolderOfTheFirstServers) {
    TemporaryFolder folder;
    WriteSecretFile(folder.path / "settings.json", R"({"signingKey": "key", "storeKey": "old", "testStore": true, "countryCode": "de"})");
    Database(folder.path / "players.db")
        .RunScript(R"(
        CREATE TABLE players (id INTEGER PRIMARY KEY, profile TEXT NOT NULL);
        CREATE TABLE devices (device TEXT PRIMARY KEY, player INTEGER NOT NULL) WITHOUT ROWID;
        INSERT INTO players VALUES (7, '{"Gold":33,"Silver":44,"NickName":"Old","Email":"","Experience":1000,"Fuel":3.5,"LastVisit":1700000000.5,
            "CurrentTank":1,"VipExpiration":0,"NickEntered":true,"NickRejected":false,"Tanks":{"1":{"tankId":1,"awaitedModule":"None",
            "moduleReadyTime":0,"camouflageId":0,"decalId":0,"battlesCount":9,"ownedCamouflages":[],"ownedDecals":[],"moduleLevels":{"Cannon":2}}},
            "Consumables":{},"ClientSettings":{"Invert":true,"OverallBattleStatisticsJson":"{\"TotalMileage\":40}"},"SavedAt":5,"PaidUntil":0,"CarriedOut":[]}');
        INSERT INTO devices VALUES (')" +
                   Digest({"old device"}) + "', 7)");

    for (int start = 0; start < 2; start++) {
        GameServer server(folder.path, "tests/gameserver/content");
        TestGame old(server), fresh(server);
        fresh.Start();
        Json rows = fresh.Post("/statistics/setScore")["stats"]["allTime"]["world"]["leaderBoard"];
        EXPECT_EQ(rows[0]["nickName"], "Old");
        EXPECT_EQ(rows[0]["countryCode"], "de");
        EXPECT_EQ(rows[1]["place"], 2);

        old.device = "old device";
        EXPECT_EQ(old.Start()["playerId"], 7);
        Json profile = old.Profile();
        EXPECT_EQ(profile["Gold"], 33 + start) << "the first start brought a daily bonus";
        EXPECT_EQ(profile["Invert"], true);
        EXPECT_EQ(ParseJson(profile["OverallBattleStatisticsJson"].get<std::string>())["TotalMileage"], 40 * 25)
            << "points become metres, once";
        EXPECT_EQ(profile["Tanks"]["1"]["moduleLevels"]["Cannon"], 2);
        EXPECT_EQ(old.Post("/player/getDailyBattleBonus")["profileChanges"]["Gold"], 34);  // 1 more, and only once across the restart
    }
}

TEST(GameServer, GivesNoNewcomerANumberThatStandsForAnother) {
    TemporaryFolder folder;
    WriteSecretFile(folder.path / "settings.json", R"({"signingKey": "key", "banned": [7], "administrators": [3]})");
    for (int expected : {8, 9}) {  // the first newcomer's number isn't given again, although that player is gone
        GameServer server(folder.path, "tests/gameserver/content");
        server.NumberNewcomersAboveNamed();
        TestGame newcomer(server);
        EXPECT_EQ(newcomer.Start()["playerId"], expected);
        Database(folder.path / "players.db").Run("DELETE FROM players");
    }
}

TEST(Settings, NameWhatIsWrongInThem) {
    TemporaryFolder folder;
    testing::internal::CaptureStderr();
    Settings::Load(folder.path);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("settings.json has a new key"), std::string::npos);

    const auto load = [&](const char* text) -> std::string {
        WriteSecretFile(folder.path / "settings.json", text);
        testing::internal::CaptureStderr();
        try {
            Settings::Load(folder.path);
        } catch (const std::runtime_error& error) {
            return testing::internal::GetCapturedStderr() + error.what();
        }
        return testing::internal::GetCapturedStderr();
    };
    EXPECT_EQ(load(R"({"signingKey": "key", "realtimeRegion": "Asia", "publicAddress": "https://example.org/"})"), "");
    EXPECT_EQ(Settings::Load(folder.path).publicAddress, "https://example.org") << "links go on with a slash";
    for (auto [text, named] : {std::pair(R"({"signingKey": "key", "moderator": [1]})", "moderator "),
                               {R"({"signingKey": "key", "realtimeRegion": "Mars"})", "Mars"},
                               {R"({"signingKey": "key", "publicAddress": "example.org"})", "publicAddress must begin with https://"},
                               {R"({"signingKey": "key", "moderators": ["1"]})", "must be number, but is string"}})
        EXPECT_NE(load(text).find(named), std::string::npos) << text;
}
