#pragma once

#include "engine/objects/Shared.h"
#include "game/gui/lists/SizedCell.h"

class BaseSprite;
class ClickableItem;
class OldPriceRenderer;
class PriceRenderer;
class TextMesh;
struct ConsumableKitInfo;

// A kit among the special offers; it leads to the kit's own page. Its datum is the Shared<ConsumableKitInfo>.
class ConsumableKitOfferItem : public SizedCell {
public:
    Ref<BaseSprite> sprKit;
    Ref<ClickableItem> btnBuy;
    Ref<PriceRenderer> priceRenderer;
    Ref<OldPriceRenderer> oldPriceRenderer;
    Ref<TextMesh> info;

    Shared<::ConsumableKitInfo> ConsumableKitInfo;

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;
    std::string GetUniqId() override;
    void GoToConsumableKitInfoPage();

    void WhenWoken() override;
};
