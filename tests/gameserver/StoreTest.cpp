#include "servers/gameserver/Store.h"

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
