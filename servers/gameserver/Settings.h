#pragma once
#include <array>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "servers/gameserver/Json.h"

// The outside hosts: `services.json` in the data folder. Without it no purchase and no login is confirmed.
struct Services {
    std::string verifier;  // the address that checks receipts and logins
    double secondsToAnswer = 5;
    std::map<std::string, std::string> avatars;  // by network: the address of a user's picture, with "{uid}" in it
    std::vector<std::string> uploadHosts;        // where pictures may be passed on to, each with its scheme
    Json groups = Json::object();                // the game's groups in the networks; sent to the game
    Json vkImages = Json::object();              // VK's ids of the pictures for posts: "levels", "achievements"; sent to the game
    Json push = Json::object();                  // the keys of the push service; sent to the game
    std::string market;                          // the game's page in the store
};

// A part of the world that has a leaderboard and a chat room.
struct Area {
    const char* key;
    std::string name, code;
    bool IsKnown() const { return name != unknown; }
    static constexpr const char* unknown = "UNKNOWN";  // the game hides an area of this name
};

enum class Privilege { None, Moderator, Administrator };

// What differs from one host to the next: `settings.json` in the data folder. The first start creates the file, with a new secret.
struct Settings {
    std::filesystem::path dataFolder;
    std::string signingKey;  // signs requests and answers; the game gets the same one
    std::string address = "127.0.0.1";
    std::string publicAddress;              // where players reach the server, for links; if empty, where it listens
    std::string realtimeRegion = "Europe";  // the region whose room server the players of this server use
    bool askForTerms = false;               // shops and boards are refused until the player has accepted them
    std::string oldestVersion;              // of the game, such as "2.0"; older ones can only ask for an update
    std::set<int> moderators, administrators;
    std::set<int> banned;  // they can't play

    // Where the players of this server are.
    Area country = {"country", "International", "xx"}, region = {"region", Area::unknown}, city = {"city", Area::unknown};

    Services services;
    int doubts = 0;  // things that look wrong in these files; each is logged as a warning

    std::array<const Area*, 3> Areas() const { return {&country, &region, &city}; }
    Privilege PrivilegeOf(int player) const;
    int HighestNamed() const;  // the highest player number in the lists above
    static Settings Load(const std::filesystem::path& dataFolder);
    static Settings Read(const std::filesystem::path& dataFolder);  // the same, but creates nothing
    void CheckPlayersFile();  // throws if a mistake in `players.json`, which players' games get, would keep them out
};
