#pragma once

#include "game/shop/strip/ShopPage.h"

// A shop page that knows its own class and that of its cells:
//     class VehicleShop : public ShopBase<VehicleShop, VehicleShopItemCell>
//     SCENE_CLASS(VehicleShop, ShopPage)
template <class TShop, class TItemCellScript, class TPage = ShopPage>
class ShopBase : public TPage {
public:
    static inline Ref<TShop> Instance;
    static bool ContainsItem(int id) { return Instance && Instance->Selectors.contains(id); }

    Ref<TItemCellScript> SelectedShopItemScript() const { return this->SelectedCell().template As<TItemCellScript>(); }
    Ref<TItemCellScript> CellOf(int id) const {  // null if the strip lacks it
        const auto found = this->Selectors.find(id);
        return found == this->Selectors.end() ? Ref<TItemCellScript>() : found->second.template As<TItemCellScript>();
    }

    void WhenWoken() override {
        Instance = static_cast<TShop*>(this);
        TPage::WhenWoken();
    }
};
