#pragma once

#include <optional>
#include <string>

#include "engine/net/Bytes.h"
#include "game/link/networks/SocialPlatform.h"

// A vehicle as it enters a battle: everything that other players need to show and fight it.
struct TankData {
    int playerId = 0;  // in the room; bots from 900
    std::string playerName;
    int playerLevel = 0;
    bool newbie = false;
    SocialPlatform socialPlatform = SocialPlatform::Undefined;
    std::string socialUID;
    std::string country;
    int patternId = 0, decalId = 0;
    int maxArmor = 0, armor = 0;
    int attack = 0, rocketAttack = 0;
    float speed = 0;             // top speed by the catalogue, which VehicleController::SpeedRatio converts
    float rof = 0, ircmRof = 0;  // shots and flares a minute
    int teamId = 0;
    bool hideMyFlag = false;
    int profileId = 0;  // on the game server; bots below 0
    bool vip = false;
    std::string clanName;
    int regeneration = 0;  // armour a second
    float takenDamageRatio = 1;
    int shield = 0;  // effects change it, but damage ignores it

    static Bytes Serialize(const TankData& data);
    static std::optional<TankData> Deserialize(ByteView bytes);  // optional only for NetValue: missing bytes throw BadBytes
};
