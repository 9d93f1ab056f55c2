#pragma once

#include "engine/objects/Shared.h"
#include "game/gui/lists/SizedCell.h"

class ActivatedUpDownButton;
class BaseSprite;
class ClickableItem;
class InventoryBase;
class PriceRenderer;
class TextMesh;
class ToggleControl;
struct ConsumableInfo;
struct InventoryChange;

// A consumable on ConsumablesPage, where players buy it and tick it to take it into battle. The cell's data is the consumable's id.
class HangarConsumableItem : public SizedCell {
public:
    Ref<TextMesh> lblName;  // optional: shows the first line of the description
    Ref<TextMesh> lblDescription, lblCount;
    Ref<ToggleControl> checkBox_ForBattle;  // ticked while it is in a slot for the battle; a tap anywhere on the item toggles it
    std::vector<Ref<BaseSprite>> sprites;
    Ref<PriceRenderer> setPriceScript;
    Ref<ActivatedUpDownButton> btnBuy;
    Ref<TextMesh> lblLotSize;  // optional
    Ref<SceneObject> vipIconWrapper;
    bool useConsumableSpriteWithFrame = true;

    int ConsumableId = 0;
    int Count() const;
    bool IsAlive() const;  // owned and not expired

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() final;
    std::string GetUniqId() const override { return std::to_string(ConsumableId); }

    void OnClick(Ref<ClickableItem> button);
    void OnItemClick();

    void WhenWoken() override;

protected:
    virtual void ShowStock(const ConsumableInfo& info);  // how many the player has, and how many a purchase adds
    virtual bool IsFramed() const { return useConsumableSpriteWithFrame; }

private:
    void ShowDescription(std::string text);
    void OnInventoryStateChanged(const InventoryChange& change);

    Ref<InventoryBase> targetInventoryPanel;
};
