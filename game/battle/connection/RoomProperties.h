#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/net/NetValue.h"
#include "engine/net/RoomProtocol.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/connection/RoomCountryInfo.h"
#include "game/link/profile/GameDataModes.h"

// What all players of a room agree on. The room's creator writes these, and later its master. The room server also writes `again`, and
// other players may write `stake` and `goldLeader`.
namespace RoomKey {
inline constexpr const char* map = "mp";                           // a MapId
using ServerRoomKey::level;                                        // the vehicle group that the room is for; 100: beginners
inline constexpr const char* mode = "gm";                          // a GameMode
inline constexpr const char* ofBeginner = "beg";                   // whether a beginner has opened the room, so that newcomers may join
inline constexpr const char* reservedPlaces = "rp";                // how many places are kept for players who lost the connection
inline constexpr const char* teams = "cntr";                       // the country and size of both teams
inline constexpr const char* bots = "bcn";                         // how many bots there are
inline constexpr const char* created = "ct";                       // when the room was created, on the room server's clock
inline constexpr const char* nextBonuses = "nbr";                  // when the map gets its next bonuses, on the same clock
inline constexpr const char* bonuses = "bc";                       // how many bonuses lie at the map's bonus points
inline constexpr const char* always1 = "eid";                      // spare: nothing reads it
inline constexpr const char* stake = "stake";                      // the gold rush's pot
inline constexpr const char* goldLeader = "goldLeader";            // the player who has the pot, or 0
inline constexpr const char* awardPermission = "awardPermission";  // always false: leaders that the master names can't win the pot
inline constexpr const char* lastMaster = "lm";                    // the last master who left on purpose, or -1
inline constexpr const char* pointsOfGone = "gone";                // each team's points from players who have left
inline constexpr const char* brokenScenery = "brk";                // see BrokenScenery.cpp; absent until something is broken
inline constexpr const char* busyList = "bs";  // the players for whom places are kept; absent if there are none. The lobby doesn't list it
using ServerRoomKey::again, ServerRoomKey::back;
// The start of the key of a bot's value, followed by one of the keys below and the bot's number: "btsc901".
inline constexpr std::string_view ofBot = "bt";
}

// What players publish about themselves and their vehicles, and the master about a bot.
inline constexpr const char* KeyForHealth = "hl";
inline constexpr const char* KeyForMaxArmor = "mar";
inline constexpr const char* KeyForAttack = "at";
inline constexpr const char* KeyForRocketAttack = "ra";
inline constexpr const char* KeyForSpeed = "sp";
inline constexpr const char* KeyForRoF = "rf";
inline constexpr const char* KeyForIRCMRoF = "ir";
inline constexpr const char* KeyForRegen = "rg";
inline constexpr const char* KeyForShield = "sh";
inline constexpr const char* KeyForDamageRatio = "tdr";
inline constexpr const char* KeyForScore = "sc";
inline constexpr const char* KeyForKills = "kl";
inline constexpr const char* KeyForDeaths = "dt";
inline constexpr const char* KeyForSettings = "st";  // the player's name, and whether the flag is hidden

// Reads these properties. A changed game can write anything, as the master or in a room of its own, so properties are read only here: each
// function returns a value in its range, whatever was written.
class RoomProperties {
public:
    explicit RoomProperties(const NetValue::Table& written) : written(&written) {}  // of a room that the lobby lists
    static RoomProperties Here();                                                   // of the player's room, without unauthorized changes

    bool AreComplete() const;  // has map, level and mode; otherwise it isn't one of this game's rooms
    std::string Key() const;   // RoomKey::again, the secret with which a lost room is recreated
    int Map() const;           // may be any number: a room with an unknown map suits nobody
    int Level() const;         // may be any number: bots take the nearest vehicles
    GameData::GameMode Mode() const;
    bool IsOfBeginner() const;

    int ReservedPlaces() const;
    int Bots() const;
    std::vector<Matchmaking::RoomCountryInfo> Teams() const;  // always two
    double Created() const;                                   // not in the future
    double NextBonuses(double interval) const;                // not later than an interval from now
    int Bonuses() const;
    int Stake() const;
    int GoldLeader() const;
    bool AwardPermission() const;
    int LastMaster() const;
    std::string BrokenScenery() const;
    std::optional<std::array<int, 2>> PointsOfGone() const;  // none until the master has published them
    // The players for whom places are kept: no more than the room has, and none for longer than a player who loses the connection now would
    // get.
    std::vector<Disconnect::PlayerDisconnectInfo> BusyList() const;
    const NetValue& OfBot(std::string_view key) const { return At(key); }  // clamped where it is applied, like a player's

private:
    const NetValue& At(std::string_view key) const;
    template <class T>
    T Or(std::string_view key, T otherwise) const;
    int Count(std::string_view key, int most) const;  // 0 when there is none

    const NetValue::Table* written;
};
