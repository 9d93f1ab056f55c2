#include "game/progress/wheel/RoulettItemInfo.h"

#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"

RoulettItemInfo::RoulettItemInfo(const Json& dict) : entity(dict) {
    if (!CollectionExtensions::Extract(dict, "sector", sector))
        Log::Error("Hangar Roulett parsing errors!!! Sector  = " + std::to_string(sector));
    bgType = entity.bgType;
}
