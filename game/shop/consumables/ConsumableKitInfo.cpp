#include "game/shop/consumables/ConsumableKitInfo.h"

#include "engine/device/Log.h"
#include "engine/objects/SceneObject.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/link/catalogue/CatalogueReader.h"
#include "game/link/requests/JsonPrefs.h"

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

void ConsumableKitInfo::ShowPriceIn(PriceRenderer& renderer) {
    renderer.object.Active(ProfileInfo::IsAny(price));  // not for a price of 0
    if (price) renderer.Price(*DiscountedPrice());
}

Shared<ConsumableKitInfo> ConsumableKitInfo::GetInfo(int id) {
    const auto found = GameData::consumableKitInfos.find(id);
    return found == GameData::consumableKitInfos.end() ? Shared<ConsumableKitInfo>() : found->second;
}

std::optional<int> ConsumableKitInfo::KitOfDiscountChange(const DiscountChange& change) {
    return change.type == Bravik::EntityTypes::consumableKit ? std::optional(change.id) : std::nullopt;
}

void GameData::ReadConsumableKits(const JsonPrefs& options) {
    const Json* list = CatalogueReader::FindList(options, "kits", "No consumableKits info presented in data received from server!",
                                                 "Invalid consKitsList info format in server data");
    if (!list) return;
    for (const Json& one : *list) CatalogueReader::AddOnce(consumableKitInfos, Shared<ConsumableKitInfo>::Make(JsonPrefs(one)), "kit");
    CatalogueReader::AttachDiscounts(consumableKitInfos, options, "KitOffers");
}
