#pragma once

#include <cmath>
#include <cstdint>

// The points and kills that somebody can have in this battle: those that were seen here, and those that he may have won unseen.
class Earnings {
public:
    void Witness(int amount) { points += amount; }
    void WitnessKill(int amount) {
        ++kills;
        points += amount;
    }
    void KnowAll(int64_t all);  // the points of a player or bot whom this device runs

    // Points that he may have won while this game or he was cut off. When both are back he tells them. A minute after his first word
    // they can't be more than all that he has told.
    void MayHaveWon(double unseenPoints);
    void BeginsToTell();        // his first word, from which that minute counts
    void HasTold(int64_t all);  // once a second: the points that he has told so far

    int64_t MostPoints() const { return points + static_cast<int64_t>(unseen); }
    int64_t MostKills() const;

private:
    int64_t points = 0, kills = 0;
    double unseen = 0, unseenUntil = INFINITY;
};
