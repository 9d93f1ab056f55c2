#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/link/profile/Price.h"

class BaseSprite;
class SlicedSprite;
class TextMesh;

// What something cost before the sale, under a line as long as the amount.
class OldPriceRenderer : public Component {
public:
    Ref<SceneObject> wrapper;  // what is shown and hidden
    Ref<TextMesh> oldPriceAmount;
    Ref<SlicedSprite> sprRedLine;  // may be missing, like the coins
    Ref<BaseSprite> oldCurrencyCoins;
    bool colorizeCrossedLineAsMoneyLabel = false;

    const ProfileInfo::Price& OldPrice() const { return oldPrice; }
    void OldPrice(const ProfileInfo::Price& price);
    // The text alone: for a price in real money, which has no coin.
    std::string OldPriceAmount() const;
    void OldPriceAmount(const std::string& text);
    void SetActive(bool on);

    void WhenWoken() override;

private:
    void StretchLine();

    ProfileInfo::Price oldPrice;
};
