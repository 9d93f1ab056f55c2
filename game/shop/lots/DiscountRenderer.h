#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "game/link/profile/Price.h"

class PriceRenderer;
class SlicedSprite;

// The price to pay, and during a sale also the old one, crossed out.
class DiscountRenderer : public Component {
public:
    Ref<PriceRenderer> curPrice, oldPrice;
    Ref<SlicedSprite> crossedLine;  // optional
    bool colorizeCrossedLineAsMoneyLabel = false;

    void SetCurPrice(const std::optional<ProfileInfo::Price>& price);  // an empty price or 0 changes nothing
    void SetOldPrice(const std::optional<ProfileInfo::Price>& price, bool isOldPriceActive);
    void SetupPrices(const std::optional<ProfileInfo::Price>& current, const std::optional<ProfileInfo::Price>& old, bool isOldPriceActive);
};
