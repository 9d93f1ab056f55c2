#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <future>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "harness/TemporaryFolder.h"
#include "servers/gameserver/Accounts.h"
#include "servers/gameserver/Files.h"
#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Refusal.h"
#include "servers/gameserver/Signing.h"
#include "tests/gameserver/FakeVerifier.h"

using Fields = std::vector<std::pair<std::string, std::string>>;

inline void PrintTo(ErrorCode code, std::ostream* to) {
    *to << "error " << int(code);
}

inline std::string Encoded(const Fields& fields) {
    std::string body;
    for (auto& [name, value] : fields) body += (body.empty() ? "" : "&") + UrlEncoded(name) + "=" + UrlEncoded(value);
    return body;
}

// A game on one device, as the server sees it.
struct TestGame {
    explicit TestGame(GameServer& server) : server(server) {}

    Json Post(const std::string& path, Fields fields = {}) {
        fields.insert(fields.end(), login.begin(), login.end());
        fields.insert(fields.end(), {{"device", device}, {"token", token}, {"requestNum", std::to_string(++requests)}});
        body = Encoded(fields);
        return Send(path);
    }

    // The last request once more.
    Json Send(const std::string& path) {
        const std::string& key = server.TheSettings().signingKey;
        std::string signature = Digest({key, body});
        auto answer = server.Answer(path, signature, body, sender);
        if (!answer) return "no answer";
        EXPECT_EQ(answer->signature, Digest({key, signature, answer->body}));
        return Json::parse(answer->body);
    }

    Json Start() {
        Json answer = Post("/options/load", {{"SystemInfo", "{}"}, {"country", country}});
        token = answer.at("token");
        device = answer.value("device", device);
        id = answer.at("playerId");
        return answer;
    }

    Json StartBattle() { return Post("/battle/start", {{"json", R"({"mapId": 2, "fuel": 2})"}}); }
    Json Report(const Json& battle, const std::vector<Json>& events) {
        Fields fields = {{"battleId", battle.at("battleId").dump()}};
        for (Json event : events) {
            event["eventId"] = ++requests;  // any number that is new
            fields.push_back({"events[]", event.dump()});
        }
        return Post("/battle/events", fields);
    }

    // `lastTimestamp` is that of the save on which this one builds. Who knows none yet says 0, and gets the whole profile.
    Json Save(const Json& data, long long timestamp, long long lastTimestamp) {
        return Post("/player/save",
                    {{"data", data.dump()}, {"timestamp", std::to_string(timestamp)}, {"lastTimestamp", std::to_string(lastTimestamp)}});
    }
    Json Profile() { return Save({}, 1, 0).at("profile").at("data"); }

    GameServer& server;
    std::string device, token, body, country;
    std::string sender;  // the address that its requests come from
    Fields login;        // a network's id and what proves it
    int id = 0, requests = 0;
};

// A server with a clock that stands, and one player. What things cost and bring stands in the small catalogues of these tests, in
// content/catalogues beside this file. A new player has 2000 silver, 20 gold, 10 cans of fuel and vehicle 1.
struct GameServerTest : testing::Test {
    GameServerTest() {
        server.clock = [this] { return now; };
        game.Start();
    }

    // A battle of ten minutes that brings this much experience, 1000 at most, and nothing else.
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
        DataFolder() { WriteSecretFile(path / "settings.json", R"({"signingKey": "key", "administrators": [1], "moderators": [2]})"); }
    } folder;
    FakeVerifier verifier{folder.path};  // writes its address where the server reads it
    double now = 1800000000;             // a Friday, 8:00
    GameServer server{folder.path, "tests/gameserver/content"};
    TestGame game{server};
};
