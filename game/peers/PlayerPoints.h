#pragma once

#include <cmath>
#include <cstdint>

#include "game/peers/Earnings.h"

// The points and kills of a player or bot. The owner's device reports ("tells") them, and they count as far as they can have been earned.
class PlayerPoints {
public:
    Earnings earned;  // in all battles in this room, so it limits a later one only loosely

    // ---- What the owner reports
    void Tell(int points);
    void TellKills(int kills) { toldKills = kills; }
    int Told() const { return told; }
    int64_t ToldInAll() const { return toldInEarlierBattles + told; }
    // For bots, whose points can fall: after a new master or a lost connection, fewer may be reported than before. Without this, Tell would
    // take that for the beginning of another battle.
    void ForgetTold() {
        told = 0;
        toldInEarlierBattles = 0;
    }
    void Watch();               // once a second: notes since when more is reported than can have been earned
    bool TellsTooMuch() const;  // for longer than any news that explains it can be under way

    // ---- What counts in the statistics table
    int Score() const;
    int Kills() const;  // 0 for a player without points: kills only decide between players with equal points

    // ---- What counts for the team, which keeps the points of earlier battles
    int64_t Uncounted() const;  // below 0 if the team has counted more than can have been earned
    int TakeUncounted();
    int64_t CountedOfThisBattle() const { return counted - toldInEarlierBattles; }

    // While this player was disconnected, a stranger joined under the same profile. The player comes back with what was earned under it,
    // which the team has already counted.
    void Inherit(const Earnings& others);

private:
    int told = 0, toldKills = 0;
    int64_t toldInEarlierBattles = 0;  // in this room
    int64_t counted = 0;               // for the team
    double tellsTooMuchSince = INFINITY;
};
