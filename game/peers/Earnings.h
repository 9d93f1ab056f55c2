#pragma once

#include <cmath>
#include <cstdint>

// The points and kills that a player or bot can have in this battle: those that were seen here, and those that may have been won unseen.
class Earnings {
public:
    void Witness(int amount) { points += amount; }
    void WitnessKill(int amount) {
        ++kills;
        points += amount;
    }
    void KnowAll(int64_t all);  // all points of a player or bot that this device runs

    // Points that the player may have won while they or this game were disconnected. Once both are back, the player reports them. A minute
    // after the first report, the unseen points can't exceed everything that was reported.
    void MayHaveWon(double unseenPoints);
    void BeginsToTell();        // with each report; that minute counts from the first
    void HasTold(int64_t all);  // called once a second with all points reported so far

    int64_t MostPoints() const { return points + int64_t(unseen); }
    int64_t MostKills() const;

private:
    int64_t points = 0, kills = 0;
    double unseen = 0, unseenUntil = INFINITY;
};
