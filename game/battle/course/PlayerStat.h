#pragma once

#include <map>
#include <string>

// A player's or bot's row in the statistics table.
struct PlayerStat {
    PlayerStat() = default;
    PlayerStat(int playerId, int teamId, int playerLevel, std::string playerName, std::string countryCode, bool vip, int profileId,
               std::string clanName);

    int playerId = 0;  // in the room; bots from 900
    int teamId = 0;
    std::string playerName, clanName;
    int playerLevel = 0;
    int deaths = 0, kills = 0, score = 0;
    static const std::map<std::string, int PlayerStat::*> figures;  // those that the owner publishes, by their keys
    float inactivityTime = 0;                                       // spare: nothing uses it
    bool vip = false;
    int profileId = 0;  // on the game server; bots below 0

    // From the player's vehicle, or the last known values once it is gone.
    const std::string& CountryCode();
    bool IsHidingFlag();

private:
    bool hideMyFlag = false;
    std::string countryCode;
};
