#include "game/shop/consumables/ConsumableKitInfo.h"

#include "engine/device/Log.h"
#include "game/foundation/options/JsonPrefs.h"

ConsumableKitInfo::ConsumableKitInfo(const JsonPrefs& prefs) : EntityData(prefs) {
    prefs.Read("icon", icon);
    prefs.Read("localizationKey", localizationKey);
    for (const char* key : {"id", "position", "price", "icon", "localizationKey"}) {
        if (prefs.Contains(key)) continue;
        Log::Error("ConsumableKitInfo parsing errors!!!");
        break;
    }
    for (const Json& item : prefs.ValueObjectList("items")) items.emplace_back(item);
}
