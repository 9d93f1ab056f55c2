#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/shop/strip/ShopItemCell.h"

class AudioClip;
class ToggleButtonGroup;
struct PageChange;
template <class T>
class ToggleBehaviourWithoutPagesBase;

// Base of the shops for vehicles, modules, camouflages and decals: a strip of cells, one of which is selected. Shops derive from it through
// ShopBase. Their own object is always active, so that they receive events and scroll while another page is open.
class ShopPage : public Component {
public:
    ShopPage();
    ~ShopPage() override;

    Ref<SceneObject> shopItemCellTemplate;  // has a ShopItemCell
    Ref<ToggleButtonGroup> toggleButtonGroup;
    Ref<ScrollableArea> scrollableArea;

    std::map<int, Ref<ShopItemCell>> Selectors;  // by id
    std::vector<Ref<ShopItemCell>> itemsList;    // from left to right
    std::vector<int> itemsIdsList;               // the ids of these cells, in the same order

    static Ref<ShopPage> OnScreen();  // the one whose page is open, or null

    virtual std::string GuiPageName() const = 0;
    virtual Shared<AudioClip> SelectSound();
    virtual void FillPanel() {}  // the hangar calls it at its start

    bool IsShopFilled() const { return !Selectors.empty(); }
    bool IsInShop() const;                        // whether its page is open
    Shared<EntityData> SelectedItemData() const;  // null if the shop is empty
    int SelectedItemId() const;                   // 0 if the shop is empty
    void UpdateCells();                           // after a change in what the cells and the action box show
    void SelectItem(int id);                      // runs OnItemSelected even if it is already selected; an id without a cell is ignored

    void WhenWoken() override;
    void EachFrame() override;

protected:
    virtual void OnPageChanged(const PageChange& change);
    virtual void OnOpen() {}
    virtual void OnClose() {}
    virtual void OnItemSelected();
    virtual void SetupActionBox() {}
    virtual void SendFilledEvent() {}

    // For FillPanel, which afterwards selects an entry and sends its event.
    void FillStrip(const std::vector<Shared<EntityData>>& entries);  // a new cell for each
    void ForgetCells();                                              // these three are for cells that are already in the scene
    void AddCell(int id, const Ref<ShopItemCell>& cell);
    void AddToggles();

    // For Checkout: shows the selected cell's waiting indicator and locks the tapped button.
    Handler<bool> WaitingOnSelected(const Handler<>& lock = {}, const Handler<>& unlock = {});

    void SelectLastSeenItem();  // for OnOpen: the one that was selected when the page was left
    void RewindToSelectedToggle();
    Ref<ShopItemCell> SelectedCell() const;
    ToggleBehaviourWithoutPagesBase<int>& ToggleBehaviour();

    int lastClickedItemIdBeforeHidingWindow = 0;  // what was selected when the page was left; 0: nothing

private:
    std::unique_ptr<ToggleBehaviourWithoutPagesBase<int>> toggleBehaviour;
    float scrollPosition = -1;  // where the strip is scrolling to, 0 to 1; -1: it isn't scrolling
};
