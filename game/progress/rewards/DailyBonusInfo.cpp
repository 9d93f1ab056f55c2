#include "game/progress/rewards/DailyBonusInfo.h"

#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"

DailyBonusInfo::DailyBonusInfo(const Json& dict) : entity(dict) {
    if (!CollectionExtensions::Extract(dict, "day", day))
        Log::Error("Hangar DailyBonus parsing errors!!! day number  = " + std::to_string(day));
    bgType = entity.bgType;
}
