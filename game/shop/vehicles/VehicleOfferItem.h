#pragma once

#include "engine/objects/Shared.h"
#include "game/gui/lists/FactoryClickableItem.h"
#include "game/gui/lists/IItem.h"

class BaseSprite;
class ClickableItem;
class OldPriceRenderer;
class PriceRenderer;
class SlicedSprite;
class TextMesh;
struct VehicleInfo;

// A vehicle on sale among the special offers. Its button leads to it in the shop.
class VehicleOfferItem : public FactoryClickableItem, public IItem {
public:
    Ref<BaseSprite> sprVehicle;
    Ref<ClickableItem> btnBuy;
    Ref<PriceRenderer> priceRenderer;
    Ref<OldPriceRenderer> oldPriceRenderer;
    Ref<TextMesh> info;
    Ref<SlicedSprite> sizeBg;
    Shared<::VehicleInfo> VehicleInfo;

    Vec2 GetSize() override;
    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<VehicleInfo>
    std::string GetUniqId() override;
    Ref<SceneObject> MainTransform() override { return &object; }
    void UpdateElements() override;

    void WhenWoken() override;

private:
    void GoToShop();
};
