#pragma once

#include "engine/objects/Component.h"
#include "game/link/profile/Price.h"

class BaseSprite;
class TextMesh;

// A coin and an amount of gold or silver.
class PriceRenderer : public Component {
public:
    Ref<BaseSprite> sprCoins;
    Ref<TextMesh> amount;

    const ProfileInfo::Price& Price() const { return price; }
    void Price(const ProfileInfo::Price& newPrice);
    virtual void UpdateElements();

    // Spare: nothing calls these.
    const Ref<TextMesh>& Amount() const { return amount; }

protected:
    void ShowAmount();

private:
    ProfileInfo::Price price;
};
