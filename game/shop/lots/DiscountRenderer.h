#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "game/link/profile/Price.h"

class PriceRenderer;
class SlicedSprite;

// The price to pay, and during a sale the old one crossed out beside it.
class DiscountRenderer : public Component {
public:
    Ref<PriceRenderer> curPrice, oldPrice;
    Ref<SlicedSprite> crossedLine;  // may be missing
    bool colorizeCrossedLineAsMoneyLabel = false;

    void SetCurPrice(const std::optional<ProfileInfo::Price>& price);  // none and 0 change nothing
    void SetOldPrice(const std::optional<ProfileInfo::Price>& price, bool isOldPriceActive);
    void SetupPrices(const std::optional<ProfileInfo::Price>& current, const std::optional<ProfileInfo::Price>& old, bool isOldPriceActive);
};
