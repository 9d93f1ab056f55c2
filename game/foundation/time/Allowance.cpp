#include "game/foundation/time/Allowance.h"

#include <algorithm>

#include "engine/objects/Frame.h"
#include "engine/objects/Now.h"

bool Allowance::Take(Pace pace, double amount) {
    const double missing = std::max(0.0, used - (Now::realTime - usedAt) * pace.perSecond);  // used up and not refilled yet
    const double most = pace.atOnce + Frame::pictureTime * pace.perSecond;
    if (!(missing + amount <= most)) return false;  // also if one of them is a NaN
    used = missing + amount;
    usedAt = Now::realTime;
    return true;
}
