#pragma once

#include "engine/objects/Shared.h"
#include "game/gui/lists/FactoryClickableItem.h"
#include "game/gui/lists/IItem.h"

class BaseSprite;
class ClickableItem;
class OldPriceRenderer;
class PriceRenderer;
class ShopPage;
class SlicedSprite;
class TextMesh;
struct BodykitData;

// A camouflage or decal on sale among the special offers. Its button leads to it in its shop.
class BodykitOfferItem : public FactoryClickableItem, public IItem {
public:
    Ref<BaseSprite> sprBodykit;
    Ref<ClickableItem> btnBuy;
    Ref<PriceRenderer> priceRenderer;
    Ref<OldPriceRenderer> oldPriceRenderer;
    Ref<TextMesh> info;     // what it gains
    Ref<TextMesh> lblName;  // may be missing
    Ref<SlicedSprite> sizeBg;

    Vec2 GetSize() override;
    std::string GetUniqId() override;
    Ref<SceneObject> MainTransform() override { return &object; }
    void UpdateElements() override;

    void WhenWoken() override;

protected:
    void Show(Shared<BodykitData> offered);
    virtual Ref<ShopPage> Shop() = 0;

private:
    void GoToBodykitShopAction();

    Shared<BodykitData> bodykit;
};

class PatternOfferItem : public BodykitOfferItem {
public:
    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<PatternData>

protected:
    Ref<ShopPage> Shop() override;
};

class DecalOfferItem : public BodykitOfferItem {
public:
    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<DecalData>

protected:
    Ref<ShopPage> Shop() override;
};
