#include "game/peers/PlayerPoints.h"

#include <algorithm>
#include <utility>

#include "engine/net/RealtimeClient.h"
#include "engine/objects/Now.h"
#include "game/battle/course/ScoreCounter.h"

void PlayerPoints::Tell(int points) {
    const bool hasBegunAnew = points < told;  // in another battle: within one, points never fall
    if (hasBegunAnew) toldInEarlierBattles += Score();
    told = points;
    earned.BeginsToTell();
}

void PlayerPoints::Watch() {
    earned.HasTold(ToldInAll());
    tellsTooMuchSince = told <= earned.MostPoints() ? INFINITY : std::min(tellsTooMuchSince, Now::realTime);
}

bool PlayerPoints::TellsTooMuch() const {
    return Now::realTime > tellsTooMuchSince + Realtime().longestWay;
}

int PlayerPoints::Score() const {
    return int(std::min<int64_t>(told, earned.MostPoints()));
}

int PlayerPoints::Kills() const {
    return Score() > 0 ? int(std::min<int64_t>(toldKills, earned.MostKills())) : 0;
}

int64_t PlayerPoints::Uncounted() const {
    return std::min(ToldInAll(), earned.MostPoints()) - counted;
}

int PlayerPoints::TakeUncounted() {
    const int64_t uncounted = Uncounted();
    counted += uncounted;
    return int(uncounted);
}

void PlayerPoints::Inherit(const Earnings& others) {
    earned = others;
    told = ScoreCounter::Bounded(earned.MostPoints());
    counted = told;
}
