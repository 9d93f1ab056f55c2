#pragma once

#include "engine/objects/Shared.h"
#include "game/shop/offers/ShopOfferItem.h"

class BaseSprite;
class ShopPage;
struct BodykitData;

// A discounted camouflage or decal on the page of special offers. The card shows what a vehicle gains from the bodykit, and opens the shop.
class BodykitOfferItem : public ShopOfferItem {
public:
    Ref<BaseSprite> sprBodykit;
    Ref<TextMesh> lblName;  // optional

    std::string GetUniqId() const override;
    void UpdateElements() override;

    void WhenWoken() override;

protected:
    void Show(Shared<BodykitData> offered);
    virtual Ref<ShopPage> Shop() const = 0;
    void GoToShop() override;

private:
    Shared<BodykitData> bodykit;
};

class PatternOfferItem : public BodykitOfferItem {
public:
    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<PatternData>

protected:
    Ref<ShopPage> Shop() const override;
};

class DecalOfferItem : public BodykitOfferItem {
public:
    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<DecalData>

protected:
    Ref<ShopPage> Shop() const override;
};
