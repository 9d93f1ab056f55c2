#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"
#include "game/shop/actions/ActionBoxType.h"
#include "game/shop/actions/ActionBoxes.h"
#include "game/shop/lots/IShopItemData.h"

class ClickableItem;

// Tells what can be done with the entry that is selected in a shop, and bears the button that does it. The shop chooses the kind
// of box and hears ActionBoxButtonClicked (see ActionBoxClick).
class ActionBoxModule : public Component {
public:
    static inline Ref<ActionBoxModule> Instance;

    // Any may be missing.
    Ref<HangarBuyingBox> buyingBox;
    Ref<HangarSaleBuyingBox> saleBuyingBox;
    Ref<HangarSaleRentBox> saleRentBox;
    Ref<HangarRentBox> rentBox;
    Ref<HangarRentingBox> rentingBox, rentedBox;  // for what is rented: worn now, or not
    Ref<HangarInaccessibleBox> inaccessibleBox;
    Ref<ActionBoxBase> recieveFreeTankBox, installBox, installedBox, comingSoonBox;

    // What is to be paid for but has no price is shown as coming soon.
    void Setup(ActionBoxType type, Shared<IShopItemData> data);
    virtual void UpdateActionBox();
    ActionBoxType CurrentType() const { return curType; }

    std::vector<Ref<HangarBuyingBox>> BuyingBoxes() const { return {buyingBox, saleBuyingBox}; }  // the second while a sale runs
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
