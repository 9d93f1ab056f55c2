#pragma once

#include <cmath>
#include <map>

#include "game/peers/Absence.h"
#include "game/peers/PlayerPoints.h"

struct PlayerStat;

// Keeps track of which points belong to which player. They are stored by profile, because a player who comes back after a lost connection
// has a new number, and a new row with the old score in it.
class PointsBook {
public:
    Absence ownAbsence;  // what this game has missed, and so can only guess

    PlayerPoints& Of(const PlayerStat& row) { return AccountOf(row).points; }
    void EnterRoom();  // the local player does, for the first time or again
    void Watch();      // once a second

private:
    struct Account {
        PlayerPoints points;
        bool wasMaster = false;         // when the player was last seen
        double passedOnAt = -INFINITY;  // to another number, the same player's or somebody else's
    };
    Account& AccountOf(const PlayerStat& row);
    bool OwnsProfile(const PlayerStat& row) const;
    Account Open(const PlayerStat& row) const;
    static void PassOn(Account& account);
    void ForgetBots(bool isSameRoom);

    std::map<int, Account> accounts;  // by profile, or by the negative player number if there is none, as for a bot
    std::map<int, int> profiles;      // by player: the key of the account
    double roomCreated = 0;
};
