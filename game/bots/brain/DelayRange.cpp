#include "game/bots/brain/DelayRange.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/MiscTools.h"

SCENE_RECORD(DelayRange, min, max)

float DelayRange::RandWithinRange() const {
    constexpr int tenths = 10;
    const int first = TruncateToInt(min), end = TruncateToInt(max);
    if (end <= first) return float(first);
    return float(MiscTools::RandomBetween(first * tenths, end * tenths - 1)) / tenths;
}
