#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/link/profile/Price.h"

class BaseSprite;
class TextMesh;

// A coin and an amount of gold or silver.
class PriceRenderer : public Component {
public:
    Ref<BaseSprite> sprCoins;
    Ref<TextMesh> amount;

    const Ref<TextMesh>& Amount() const { return amount; }
    const ProfileInfo::Price& Price() const { return price; }
    void Price(const ProfileInfo::Price& newPrice);
    virtual void UpdateElements();

protected:
    void ShowAmount();

private:
    ProfileInfo::Price price;
};

// The same with more sprites for each currency.
class PriceRendererEx : public PriceRenderer {
public:
    std::vector<Ref<BaseSprite>> goldSprites, silverSprites;

    void UpdateElements() override;
};
