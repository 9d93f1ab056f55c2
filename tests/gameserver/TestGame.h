#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "servers/gameserver/Files.h"
#include "servers/gameserver/GameServer.h"
#include "servers/gameserver/Signing.h"

// A folder that is gone after the test.
struct TemporaryFolder {
    TemporaryFolder() : path(std::filesystem::temp_directory_path() / ("gameserver-test-" + RandomSecret(8))) {
        std::filesystem::create_directory(path);
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    std::filesystem::path path;
};

using Fields = std::vector<std::pair<std::string, std::string>>;

inline std::string Encoded(const std::string& text) {
    std::string encoded;
    char code[4];
    for (unsigned char c : text) {
        if (std::isalnum(c)) {
            encoded += char(c);
        } else {
            std::snprintf(code, sizeof code, "%%%02X", c);
            encoded += code;
        }
    }
    return encoded;
}

inline std::string Encoded(const Fields& fields) {
    std::string body;
    for (auto& [name, value] : fields) body += (body.empty() ? "" : "&") + Encoded(name) + "=" + Encoded(value);
    return body;
}

// A game on one device, as the server sees it.
struct TestGame {
    explicit TestGame(GameServer& server) : server(server) {}

    Json Post(const std::string& path, Fields fields = {}) {
        fields.insert(fields.end(), {{"device", device}, {"token", token}, {"requestNum", std::to_string(++requests)}});
        body = Encoded(fields);
        return Send(path);
    }

    // The last request once more.
    Json Send(const std::string& path) {
        const std::string& key = server.TheSettings().signingKey;
        std::string signature = Digest({key, body});
        auto answer = server.Answer(path, signature, body);
        if (!answer) return "no answer";
        EXPECT_EQ(answer->signature, Digest({key, signature, answer->body}));
        return Json::parse(answer->body);
    }

    void Start() {
        Json answer = Post("/options/load", {{"SystemInfo", "{}"}});
        token = answer.at("token");
        device = answer.value("device", device);
    }

    Json Save(const Json& data, long long timestamp, long long lastTimestamp) {
        return Post("/player/save",
                    {{"data", data.dump()}, {"timestamp", std::to_string(timestamp)}, {"lastTimestamp", std::to_string(lastTimestamp)}});
    }
    Json Profile() { return Save({}, 1, 0).at("profile").at("data"); }

    GameServer& server;
    std::string device, token, body;
    int requests = 0;
};

// A server with the small catalogues of these tests, a clock that stands, and one player.
struct GameServerTest : testing::Test {
    GameServerTest() {
        server.clock = [this] { return now; };
        game.Start();
    }

    TemporaryFolder folder;
    double now = 1800000000;
    GameServer server{folder.path, "tests/gameserver/content"};
    TestGame game{server};
};
