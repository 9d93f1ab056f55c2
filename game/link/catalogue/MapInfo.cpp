#include "game/link/catalogue/MapInfo.h"

#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/ProfileOperations.h"

MapInfo::MapInfo(const Json& dict, int order) : order(order) {
    using CollectionExtensions::Extract;
    const bool isComplete = Extract(dict, "mapId", id) && Extract(dict, "isEnabled", isEnabled) && Extract(dict, "mapLevel", mapLevel) &&
                            Extract(dict, "tutorMap", isTutorialMap) && Extract(dict, "fuelRequired", fuelRequired);
    if (!isComplete) Log::Error("Hangar maps parsing errors!!!");
}

bool MapInfo::IsAvailableByLevel() const {
    return ProfileInfo::Level() >= mapLevel;
}
