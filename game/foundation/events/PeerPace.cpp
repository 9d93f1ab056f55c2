#include "game/foundation/events/PeerPace.h"

#include <map>
#include <tuple>

static std::map<std::tuple<int, PeerPace::Matter, int>, Allowance> said;

bool PeerPace::Allows(int player, Matter matter, int which, Allowance::Pace pace, double amount) {
    return said[{player, matter, which}].Take(pace, amount);
}

void PeerPace::Forget() {
    said.clear();
}
