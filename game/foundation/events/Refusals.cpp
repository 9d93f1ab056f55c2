#include "game/foundation/events/Refusals.h"

#include <map>

#include "game/foundation/time/Allowance.h"

static std::map<int, Allowance> named;

bool Refusals::IsDue(int sender) {
    return named[sender].Take({.atOnce = 1, .perSecond = 1 / 60.0});
}

void Refusals::Forget() {
    named.clear();
}
