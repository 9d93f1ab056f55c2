#include "game/peers/Earnings.h"

#include <algorithm>

#include "engine/objects/Now.h"

void Earnings::KnowAll(int64_t all) {
    points = std::max(points, all);
}

void Earnings::MayHaveWon(double unseenPoints) {
    unseen += unseenPoints;
    unseenUntil = INFINITY;
}

void Earnings::BeginsToTell() {
    constexpr double slowest = 60;  // seconds until the winner hears of a kill and their report arrives here, both over a slow connection
    unseenUntil = std::min(unseenUntil, Now::realTime + slowest);
}

void Earnings::HasTold(int64_t all) {
    if (Now::realTime > unseenUntil) unseen = std::min(unseen, double(all));
}

int64_t Earnings::MostKills() const {
    constexpr double least = 5;  // points that every kill brings at least
    return kills + int64_t(unseen / least);
}
