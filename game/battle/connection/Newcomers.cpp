#include "game/battle/connection/Newcomers.h"

#include <cmath>
#include <map>

#include "engine/net/RealtimeClient.h"

static std::map<int, double> entered;  // by player
static double enteredMyself = 0;

void Newcomers::Entered(int player) {
    entered[player] = Realtime().Time();
}

double Newcomers::SecondsSince(int player) {
    const auto found = entered.find(player);
    return found == entered.end() ? INFINITY : Realtime().Time() - found->second;
}

double Newcomers::SecondsHere() {
    return Realtime().Time() - enteredMyself;
}

void Newcomers::Forget() {
    entered.clear();
    enteredMyself = Realtime().Time();
}
