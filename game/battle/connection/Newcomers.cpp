#include "game/battle/connection/Newcomers.h"

#include <cmath>
#include <map>

#include "engine/net/RealtimeClient.h"

static std::map<int, double> entered;  // by player

void Newcomers::Entered(int player) {
    entered[player] = Realtime().Time();
}

double Newcomers::SecondsSince(int player) {
    const auto found = entered.find(player);
    return found == entered.end() ? INFINITY : Realtime().Time() - found->second;
}

void Newcomers::Forget() {
    entered.clear();
}
