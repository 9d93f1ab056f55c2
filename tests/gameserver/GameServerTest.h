#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <future>

#include "harness/TemporaryFolder.h"
#include "harness/TestGame.h"
#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Refusal.h"
#include "tests/gameserver/FakeVerifier.h"

constexpr auto badRequest = Http::Error::InternalInvalidParameters;

namespace Http {
inline void PrintTo(Error code, std::ostream* to) {
    *to << ToString(code);
}
}

// A server whose clock stands still, and one player. Prices and rewards are in the small catalogues of these tests, in content/catalogues
// beside this file. A new player has 2000 silver, 20 gold, 10 cans of fuel and vehicle 1.
struct GameServerTest : testing::Test {
    GameServerTest() {
        server.clock = [this] { return now; };
        game.Start();
    }

    // Plays a battle of ten minutes that brings this much experience, 1000 at most, and nothing else.
    Json Fight(TestGame& player, int experience) {
        Json battle = player.StartBattle();
        now += 600;
        return player.Report(battle,
                             {{{"path", "/battle/takeItem"}, {"item", "Experience"}, {"amount", experience}}, {{"path", "/battle/end"}}});
    }

    // Opens the link of the newest mail, and presses this player's button.
    std::string PasswordByMail(int player) {
        std::string mail;
        auto newest = std::filesystem::file_time_type::min();
        for (const auto& file : std::filesystem::directory_iterator(folder.path / "mail"))
            if (file.last_write_time() >= newest) {
                newest = file.last_write_time();
                mail = ReadFile(file);
            }
        std::string password, code = mail.substr(mail.find("code=") + 5, 32);
        std::promise<void> isDone;
        server.ReadOrChange([&](const Context& context) { password = UsePasswordLink(context, code, player).value_or(""); },
                            [&](auto) { isDone.set_value(); }, /*whose=*/"");
        isDone.get_future().wait();
        return password;
    }

    static constexpr double day = 86400;
    struct DataFolder : TemporaryFolder {
        DataFolder() {
            WriteSecretFile(path / "settings.json",
                            R"({"signingKey": "key", "administrators": [1], "moderators": [2], "regionName": "Saxony"})");
        }
    } folder;
    FakeVerifier verifier{folder.path};  // writes its address where the server reads it
    double now = 1800000000;             // a Friday, 8:00
    GameServer server{folder.path, "tests/gameserver/content"};
    TestGame game{server};
};
