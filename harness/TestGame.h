#pragma once

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/UrlCode.h"
#include "engine/net/Digest.h"
#include "servers/gameserver/Form.h"
#include "servers/gameserver/GameServer.h"

using Fields = std::vector<std::pair<std::string, std::string>>;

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

    // Sends `body`. A test calls it to repeat the last request.
    Json Send(const std::string& path) {
        const std::string& key = server.TheSettings().signingKey;
        std::string signature = Digest({key, body});
        auto answer = server.Answer(path, signature, body, sender);
        if (!answer) return "no answer";
        if (answer->signature != Digest({key, signature, answer->body})) throw std::runtime_error("the answer is signed wrongly");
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

    // `lastTimestamp` is the timestamp of the save that this one builds on. A device that has none yet sends 0 and gets the whole profile.
    Json Save(const Json& data, long long timestamp, long long lastTimestamp) {
        return Post("/player/save",
                    {{"data", data.dump()}, {"timestamp", std::to_string(timestamp)}, {"lastTimestamp", std::to_string(lastTimestamp)}});
    }
    Json Profile() { return Save({}, 1, 0).at("profile").at("data"); }

    GameServer& server;
    std::string device, token, body, country;
    std::string sender;  // the address that its requests come from
    Fields login;        // the player's id in a social network, and the proof of it
    int id = 0, requests = 0;
};
