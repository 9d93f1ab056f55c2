#include "servers/gameserver/storage/Store.h"

#include "tests/gameserver/TestGame.h"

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

TEST_F(GameServerTest, AnswersWhatChangesNothingWithoutTheDisk) {
    Database other(folder.path / "players.db");
    other.Run("BEGIN IMMEDIATE");  // from here on a write would wait, and fail
    now += 100;
    for (auto* path : {"/chat/getMessages", "/statistics/setScore", "/statistics/friends"}) EXPECT_EQ(game.Post(path)["status"], 1) << path;
    EXPECT_EQ(game.Profile()["Gold"], 20);
}
