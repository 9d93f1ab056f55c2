#pragma once

#include "game/gui/lists/SizedCell.h"

class BaseSprite;
class ClickableItem;
class PriceRenderer;
class SaleSticker;
class TextMesh;
struct DiscountChange;

// A kit on the page of consumables. It leads to the kit's own page. The cell's data is the kit's id.
class ConsumableKitItem : public SizedCell {
public:
    Ref<TextMesh> lblDescription;
    Ref<BaseSprite> sprite;
    Ref<SaleSticker> saleSticker;
    std::vector<Ref<SceneObject>> vipObjects;
    Ref<PriceRenderer> priceRenderer;  // optional

    int ConsumableKitId = 0;

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;
    std::string GetUniqId() const override { return std::to_string(ConsumableKitId); }

    void OnClick(Ref<ClickableItem> button);  // reacts only to btnConsumableKitInfo

    void WhenWoken() override;

private:
    void OnDiscountStateChanged(const DiscountChange& change);
};
