#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/link/profile/Price.h"

class BaseSprite;
class SlicedSprite;
class TextMesh;

// The price before the sale, crossed out by a line as long as the amount.
class OldPriceRenderer : public Component {
public:
    Ref<SceneObject> wrapper;  // the object to show and hide
    Ref<TextMesh> oldPriceAmount;
    Ref<SlicedSprite> sprRedLine;  // optional, like the coins
    Ref<BaseSprite> oldCurrencyCoins;
    bool colorizeCrossedLineAsMoneyLabel = false;

    const ProfileInfo::Price& OldPrice() const { return oldPrice; }
    void OldPrice(const ProfileInfo::Price& price);
    // The text alone, for amounts that aren't gold or silver.
    std::string OldPriceAmount() const;
    void OldPriceAmount(const std::string& text);
    void SetActive(bool on);

    void WhenWoken() override;

private:
    void StretchLine();

    ProfileInfo::Price oldPrice;
};
