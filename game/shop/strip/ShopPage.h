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

// What the shops of vehicles, modules, camouflages and decals share: a strip of cells, of which one is selected. Shops derive from
// ShopBase. Their own object is always shown, so that they hear events and scroll while another page is open.
class ShopPage : public Component {
public:
    ShopPage();
    ~ShopPage() override;

    Ref<SceneObject> shopItemCellTemplate;  // bears a ShopItemCell
    Ref<ToggleButtonGroup> toggleButtonGroup;
    Ref<ScrollableArea> scrollableArea;

    std::map<int, Ref<ShopItemCell>> Selectors;  // by id
    std::vector<Ref<ShopItemCell>> itemsList;    // from left to right, like their ids
    std::vector<int> itemsIdsList;

    static Ref<ShopPage> OnScreen();  // the one whose page is active, or none

    virtual std::string GuiPageName() const = 0;
    virtual Shared<AudioClip> SelectSound();
    virtual void FillPanel() {}

    bool IsShopFilled() const { return !Selectors.empty(); }
    bool IsInShop() const;                        // its page is the active one
    Shared<EntityData> SelectedItemData() const;  // none while it is empty
    int SelectedItemId() const;                   // 0 while it is empty
    void UpdateCells();                           // after a change of what cells and action box show
    void SelectItem(int id);                      // also what is selected already; an id without a cell is ignored

    void WhenWoken() override;
    void EachFrame() override;

protected:
    virtual void OnPageChanged(const PageChange& change);
    virtual void OnOpen() {}
    virtual void OnClose() {}
    virtual void OnItemSelected();
    virtual void SetupActionBox() {}
    virtual void SendFilledEvent() {}

    // For FillPanel, which then selects an entry and sends its event.
    void FillStrip(const std::vector<Shared<EntityData>>& entries);  // a new cell for each
    void ForgetCells();                                              // these three are for cells that stand in the scene already
    void AddCell(int id, const Ref<ShopItemCell>& cell);
    void AddToggles();

    // For Checkout: the selected cell's ring turns, and the tapped button is locked.
    Handler<bool> WaitingOnSelected(const Handler<>& lock = {}, const Handler<>& unlock = {});

    void SelectLastSeenItem();  // for OnOpen: what was selected when the page was left
    void RewindToSelectedToggle();
    Ref<ShopItemCell> SelectedCell() const;
    ToggleBehaviourWithoutPagesBase<int>& ToggleBehaviour();

    int lastClickedItemIdBeforeHidingWindow = 0;

private:
    std::unique_ptr<ToggleBehaviourWithoutPagesBase<int>> toggleBehaviour;
    float scrollPosition = -1;  // to which the strip is on its way, 0 to 1; -1: it stands still
};
