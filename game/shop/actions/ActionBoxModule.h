#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/catalogue/IShopItemData.h"
#include "game/shop/actions/ActionBoxType.h"
#include "game/shop/actions/ActionBoxes.h"

class ClickableItem;

// Shows what can be done with the selected item of a shop, and has the button that does it. The shop chooses the kind of box and handles
// ActionBoxButtonClicked (see ActionBoxClick).
class ActionBoxModule : public Component {
public:
    static inline Ref<ActionBoxModule> Instance;

    // All are optional.
    Ref<HangarBuyingBox> buyingBox;
    Ref<HangarSaleBuyingBox> saleBuyingBox;
    Ref<HangarSaleRentBox> saleRentBox;
    Ref<HangarRentBox> rentBox;
    Ref<HangarRentingBox> rentingBox, rentedBox;  // for rented bodykits: installed now, or not
    Ref<HangarInaccessibleBox> inaccessibleBox;
    Ref<ActionBoxBase> recieveFreeTankBox, installBox, installedBox, comingSoonBox;

    // An item that is for sale but has no price is shown as coming soon.
    void Setup(ActionBoxType type, Shared<IShopItemData> data);
    virtual void UpdateActionBox();
    ActionBoxType CurrentType() const { return curType; }

    // Tutorials point at the buttons of these boxes.
    std::vector<Ref<HangarBuyingBox>> BuyingBoxes() const { return {buyingBox, saleBuyingBox}; }
    std::vector<Ref<HangarBuyingBox>> RentBoxes() const { return {rentBox, saleRentBox}; }

    void OnClick(Ref<ClickableItem> item);

    void WhenWoken() override;
    void WhenEnabled() override { UpdateActionBox(); }

private:
    void OnPageChanged();
    void OnTimerTick();
    void ShowPrices(ActionBoxBase& box);
    void ShowRent(ActionBoxBase& box);

    std::map<ActionBoxType, Ref<ActionBoxBase>> boxes;
    ActionBoxType curType = ActionBoxType::None;
    Shared<IShopItemData> curData;
};
