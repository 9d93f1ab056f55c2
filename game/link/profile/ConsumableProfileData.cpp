#include "game/link/profile/ConsumableProfileData.h"

#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"

ConsumableProfileData::ConsumableProfileData(const Json& dict) {
    const bool hasId = CollectionExtensions::Extract(dict, "id", id), hasCount = CollectionExtensions::Extract(dict, "count", count);
    CollectionExtensions::Extract(dict, "deathTime", deathTime);
    if (!hasId || !hasCount) Log::Error("Profile consumable parsing errors!!! consumable id = " + std::to_string(id));
}
