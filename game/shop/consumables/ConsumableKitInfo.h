#pragma once

#include <string>
#include <vector>

#include "game/progress/rewards/Entity.h"
#include "game/shop/lots/EntityData.h"

// Several rewards for one price.
struct ConsumableKitInfo : EntityData {
    ConsumableKitInfo() = default;
    explicit ConsumableKitInfo(const JsonPrefs& prefs);

    std::string icon, localizationKey;
    std::vector<Bravik::Entity> items;

    ShopItemType Type() override { return ShopItemType::ConsumableKit; }
};
