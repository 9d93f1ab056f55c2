#pragma once

#include <cmath>
#include <map>

#include "game/peers/Absence.h"
#include "game/peers/PlayerPoints.h"

struct PlayerStat;

// Whose points are whose. They are kept by profile, since who comes back after a lost connection has a new number, and a new row with his
// old score in it.
class PointsBook {
public:
    Absence ownAbsence;  // what this game has missed, and so can only guess

    PlayerPoints& Of(const PlayerStat& row) { return AccountOf(row).points; }
    void EnterRoom();  // this game's player, for the first time or again
    void Watch();      // once a second

private:
    struct Account {
        PlayerPoints points;
        bool wasMaster = false;         // when he was last seen
        double passedOnAt = -INFINITY;  // to another number, his own or somebody else's
    };
    Account& AccountOf(const PlayerStat& row);
    bool IsHis(const PlayerStat& row) const;
    Account Open(const PlayerStat& row) const;
    static void PassOn(Account& account);
    void ForgetBots(bool isSameRoom);

    std::map<int, Account> accounts;  // by profile; by the number below 0 for whoever has none, such as a bot
    std::map<int, int> profiles;      // by player: under which his account is
    double roomCreated = 0;
};
