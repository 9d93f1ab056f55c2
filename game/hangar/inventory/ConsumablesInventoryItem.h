#pragma once

#include "game/gui/lists/SizedCell.h"
#include "game/hangar/inventory/IInventoryItem.h"

class BaseSprite;
class InventoryBase;
class TextMesh;

// A slot of an inventory panel. The cell's data is a std::pair of its number and the id of its content.
class ConsumablesInventoryItem : public SizedCell, public IInventoryItem {
public:
    Ref<SceneObject> countWrapper;  // optional, like the next
    Ref<TextMesh> lblCount;
    Ref<BaseSprite> sprite;
    std::string emptyCellSpriteName;

    int ContentId() const override { return contentId; }
    void ContentId(int id) override;

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;
    std::string GetUniqId() const override { return std::to_string(slotIndex); }

    void OnItemClick();

    void WhenWoken() override;

private:
    int slotIndex = 0;
    int contentId = -1;  // -1: the slot is empty
    Ref<InventoryBase> parentInventoryPanel;
};
