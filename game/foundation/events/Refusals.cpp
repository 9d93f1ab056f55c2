#include "game/foundation/events/Refusals.h"

#include <map>

#include "game/foundation/time/Allowance.h"

static std::map<std::pair<int, std::string>, Allowance> logged;

bool Refusals::MayLog(int sender, std::string_view kind) {
    return logged[{sender, std::string(kind)}].Take({.atOnce = 1, .perSecond = 1 / 60.0});
}

void Refusals::Forget() {
    logged.clear();
}
