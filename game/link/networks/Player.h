#pragma once

#include <optional>
#include <string>

#include "game/link/networks/Social.h"
#include "game/link/profile/Clan.h"

namespace Tanks::Models {
// A player, as described by the game server.
struct Player {
    int id = 0;  // on the game server
    std::string nickName;
    int score = 0;                        // in a chat their experience, on a leaderboard their points there
    long long lastActivityTimestamp = 0;  // Unix seconds; 0: unknown
    bool isVip = false;
    std::optional<Social> social;
    std::optional<Clan> clan;

    Player() = default;
    Player(SocialPlatform platform, std::string uid, std::string firstName = {}, std::string lastName = {}, std::string avatarUrl = {});

    static Player Create(const JsonPrefs& prefs);
    bool IsOnline() const;
    std::string ToString() const;
};
}
