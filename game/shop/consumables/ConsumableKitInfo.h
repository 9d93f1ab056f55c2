#pragma once

#include <string>
#include <vector>

#include "game/foundation/tools/OrderedMap.h"
#include "game/link/catalogue/EntityData.h"
#include "game/link/profile/HangarEvents.h"
#include "game/progress/rewards/Entity.h"

class PriceRenderer;

// Several rewards for one price.
struct ConsumableKitInfo : EntityData {
    ConsumableKitInfo() = default;
    explicit ConsumableKitInfo(const JsonPrefs& prefs);

    std::string icon, localizationKey;
    std::vector<Bravik::Entity> items;

    ShopItemType Type() const override { return ShopItemType::ConsumableKit; }
    void ShowPriceIn(PriceRenderer& renderer);  // the price to pay; hides the renderer if there is none

    static Shared<ConsumableKitInfo> GetInfo(int id);                             // null if unknown
    static std::optional<int> KitOfDiscountChange(const DiscountChange& change);  // the kit that a DiscountStateChanged is about, if any
};

namespace GameData {
inline OrderedMap<int, Shared<ConsumableKitInfo>> consumableKitInfos;  // by id
void ReadConsumableKits(const JsonPrefs& options);
}
