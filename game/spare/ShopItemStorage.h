#pragma once

#include <concepts>
#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/catalogue/IShopItemData.h"

// Spare: finds entries of a catalogue by their id.
template <std::derived_from<IShopItemData> TShopItem>
class ShopItemStorage : public Component {
public:
    static inline Ref<ShopItemStorage> Instance;

    const std::vector<Shared<TShopItem>>& Items() {
        if (!items) items = GetItems();
        return *items;
    }
    Shared<TShopItem> GetItemById(int id) {  // null if there is none
        for (const auto& item : Items())
            if (item->Id() == id) return item;
        return {};
    }

    void WhenWoken() override { Instance = this; }

protected:
    virtual std::vector<Shared<TShopItem>> GetItems() = 0;  // called once

private:
    std::optional<std::vector<Shared<TShopItem>>> items;
};
