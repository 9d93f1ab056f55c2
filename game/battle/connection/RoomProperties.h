#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/net/NetValue.h"
#include "game/battle/connection/PlayerDisconnectInfo.h"
#include "game/battle/connection/RoomCountryInfo.h"
#include "game/options/GameDataModes.h"

// What all players of a room agree on. The room's creator writes these, then its master. Others may write some of the gold rush's.
namespace RoomKey {
inline constexpr const char* map = "mp";                           // a MapId
inline constexpr const char* level = "lv";                         // of the vehicles that fight there
inline constexpr const char* mode = "gm";                          // a GameMode
inline constexpr const char* reservedPlaces = "rp";                // how many places are kept for players who dropped
inline constexpr const char* teams = "cntr";                       // for each of the two its country and size
inline constexpr const char* bots = "bcn";                         // how many there are
inline constexpr const char* created = "ct";                       // when, on the room server's clock
inline constexpr const char* nextBonuses = "nbr";                  // when the map gets its next ones, on the same clock
inline constexpr const char* bonuses = "bc";                       // how many of the map's lie there
inline constexpr const char* always1 = "eid";                      // spare: nothing reads it
inline constexpr const char* stake = "stake";                      // the gold rush's pot
inline constexpr const char* goldLeader = "goldLeader";            // whose the pot is: a player's number, 0 for nobody's
inline constexpr const char* awardPermission = "awardPermission";  // whether he may keep it
inline constexpr const char* lastMaster = "lm";                    // the master who has left on purpose
inline constexpr const char* pointsOfGone = "gone";                // each team's, of players who have left
inline constexpr const char* busyList = "bs";    // the players for whom places are kept; absent when there are none. The lobby isn't told
inline constexpr const char* back = "back";      // for the server: how many seconds it keeps the place of a player who was lost
inline constexpr const char* again = "again";    // the server's key to the room: players who have lost the room make it anew by this
inline constexpr std::string_view ofBot = "bt";  // the start of a bot's values; one of the keys below and its number follow
}

// What a player tells the others of himself and his vehicle, and the master of a bot.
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
inline constexpr const char* KeyForSettings = "st";  // his name, and whether he hides his flag

// Reads them. A changed game can write anything, as the master or in a room of its own, so nobody reads a property but here: each
// reader gives a value in its range, whatever is written.
class RoomProperties {
public:
    explicit RoomProperties(const NetValue::Table& written) : written(&written) {}  // of a room that the lobby lists
    static RoomProperties Here();  // of the room that the player is in, without what somebody wrote who may not

    bool AreComplete() const;  // it has map, level and mode, or it isn't one of this game's
    std::string Key() const;   // RoomKey::again
    int Map() const;           // any number: a room with one that is no map's suits nobody
    int Level() const;         // any number: bots take the nearest vehicles
    GameDataModes::GameMode Mode() const;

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
    std::optional<std::array<int, 2>> PointsOfGone() const;  // none until the master has told them
    // For whom places are kept: no more than the room has, and none for longer than one who drops now gets.
    std::vector<Disconnect::PlayerDisconnectInfo> BusyList() const;
    const NetValue& OfBot(std::string_view key) const { return At(key); }  // bounded where it is applied, like a player's

private:
    const NetValue& At(std::string_view key) const;
    template <class T>
    T Or(std::string_view key, T otherwise) const;
    int Count(std::string_view key, int most) const;  // 0 when there is none

    const NetValue::Table* written;
};
