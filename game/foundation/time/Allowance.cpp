#include "game/foundation/time/Allowance.h"

#include <algorithm>

#include "engine/objects/Frame.h"

bool Allowance::Take(Pace pace, double amount, double at) {
    const double missing = std::max(0.0, used - std::max(0.0, at - usedAt) * pace.perSecond);
    const double most = pace.atOnce + Frame::pictureTime * pace.perSecond;
    if (!(missing + amount <= most)) return false;  // also when a number is none
    used = missing + amount;
    usedAt = std::max(usedAt, at);
    return true;
}
