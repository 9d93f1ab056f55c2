#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "game/gui/pages/HangarPage.h"

class CameraAnchor;
class ClickableItem;
class Factory;
class InventoryBase;
class SaleSticker;
class ToggleButtonGroup;
struct DiscountChange;

// Here players buy consumables, kits and super weapons, and fill the slots for their next battle. The page usually comes after the choice
// of a map. In Zentrik and Morkane, only the main menu leads here.
class ConsumablesPage : public HangarPage {
public:
    INNER_ENUM(Tab, Consumables, Kits, SuperWeapons)

    static constexpr const char* PAGE = "ConsumablesPage";
    static inline Ref<ConsumablesPage> Instance;  // null if the game offers no consumables

    // Ids in the shop's order. Hidden consumables are included only for players who own some.
    static std::vector<int> GetConsumablesData();
    static std::vector<int> GetSuperWeaponsData();
    static std::vector<int> GetConsumableKitsData();

    Ref<ToggleButtonGroup> tabs;
    std::vector<Ref<SceneObject>> pages;  // one for each tab
    Ref<Factory> consumablesFactory;
    Ref<SaleSticker> consumableKitsTabSaleSticker;
    Ref<InventoryBase> inventoryPanel;
    Ref<Factory> kitsFactory, superWeaponsFactory;  // optional, like the next ones
    Ref<InventoryBase> superWeaponsInventoryPanel;
    Ref<CameraAnchor> slots;  // has the panels outside the wrapper, so that the main menu shows them, too

    void SetTab(Tab tab);
    void BuyConsumable(int id, const Handler<>& beforeRequest, const Handler<>& afterResult);
    void SaveInventoryPanelsContentToProfile();
    void UpdateElements();

    // Called by the page's buttons.
    void OnClick(Ref<ClickableItem> button);
    void OnTabChanged();

protected:
    void Create() override;
    void Init() override;
    void Show() override;
    void Hide() override { SaveInventoryPanelsContentToProfile(); }

private:
    std::vector<Ref<InventoryBase>> Panels() const;
    void OnDiscountStateChanged(const DiscountChange& change);
    void ShowSlots();
};
