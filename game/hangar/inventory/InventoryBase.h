#pragma once

#include <vector>

#include "engine/objects/Component.h"

class Factory;
struct IInventoryItem;
struct InventoryChange;

// A row of slots for what goes into battle. There is a panel for consumables and one for super weapons. Both receive the event
// ChangeConsumableInventoryState. The panel for that kind of item applies the change, and sends ConsumableInventoryStateChanged.
class InventoryBase : public Component {
public:
    static constexpr int EMPTY_CELL_ID = -1, ANY_SLOT = -1;
    static constexpr const char* PARAM_INVENTORY_PANEL = "inventoryPanel";  // through this parameter, cells get their Ref<InventoryBase>

    Ref<Factory> factory;  // creates the cells

    // Here and in SetContentToInventory, `status` is true to put the consumable into a slot, and false to take it out.
    static void RequestChange(int contentId, bool status, int slot = ANY_SLOT);

    void CreateEmptyItems();  // called by the page; before that there are no cells
    void FillInventory();     // with the saved items; slots that stay empty get other items that the player owns
    void SetContentToInventory(int contentId, bool status, int slot);
    void MakeRoom();                   // empties the last slot if all are full
    void RemoveItemsThatAreNotMine();  // those that the player no longer has
    void SaveContent();                // for the battle and in the profile

    bool IsAwaked() const { return isAwaked; }
    int Capacity() const { return GetCapacity(); }
    bool HasEmptyCell() const { return HasFactoryItemWithContentId(EMPTY_CELL_ID); }
    std::vector<Ref<IInventoryItem>> GetFactoryItemsWithContentId(int contentId) const;
    bool HasFactoryItemWithContentId(int contentId) const { return !GetFactoryItemsWithContentId(contentId).empty(); }

    void WhenWoken() override;
    void BeforeFirstFrame() override { FillInventory(); }

    // Spare: nothing calls these.
    void ClearPanel();
    int EmptyCellsCount() const { return int(GetFactoryItemsWithContentId(EMPTY_CELL_ID).size()); }

protected:
    virtual int GetCapacity() const = 0;
    virtual bool IsMyItem(int contentId) = 0;     // whether this panel holds that kind of consumable
    virtual std::vector<int> Candidates() = 0;    // for empty slots, in order
    virtual std::vector<int>& BattleList() = 0;   // what the slots contain, as the battle reads it
    virtual std::vector<int>& ProfileList() = 0;  // the same, as the profile stores it

private:
    std::vector<Ref<IInventoryItem>> Cells() const;
    bool Add(int contentId, int slot);
    void Clear(int contentId);
    void SendEventToApplyChanges(int contentId, bool status, int slot);

    void ChangeConsumableInventoryState(const InventoryChange& change);
    void OnConsumableBought(int id);
    void OnWentToBattle();

    bool isAwaked = false;
};
