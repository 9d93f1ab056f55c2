#pragma once

#include <cmath>
#include <cstdint>

#include "game/peers/Earnings.h"

// The points and kills of a player or bot. His device tells them, and they count as far as he can have earned them.
class PlayerPoints {
public:
    Earnings earned;  // in all his battles in this room, so it bounds a later one only loosely

    // ---- What he tells
    void Tell(int points);
    void TellKills(int kills) { toldKills = kills; }
    int Told() const { return told; }
    int64_t ToldInAll() const { return toldInEarlierBattles + told; }
    // For bots, when the local player comes into a room: there he is told their points anew.
    void ForgetTold() {
        told = 0;
        toldInEarlierBattles = 0;
    }
    void Watch();               // once a second: since when he tells more than he can have earned
    bool TellsTooMuch() const;  // for longer than the news of how he earned it can be under way

    // ---- What counts in the statistics table
    int Score() const;
    int Kills() const;  // none without any points; they decide between players with equal points

    // ---- What counts for his team, which keeps his earlier battles' points
    int64_t Uncounted() const;  // below 0 when the team has counted more than he can have earned
    int TakeUncounted();
    int64_t CountedOfThisBattle() const { return counted - toldInEarlierBattles; }

    // While this player's line was cut, a stranger came under his profile. Now that he is back, he begins with what was earned under it,
    // and his team has counted that already.
    void Inherit(const Earnings& others);

private:
    int told = 0, toldKills = 0;
    int64_t toldInEarlierBattles = 0;  // in this room
    int64_t counted = 0;               // for his team
    double tellsTooMuchSince = INFINITY;
};
