/*
 * Shows the price to pay and, if asked, an old price beside it. SetupPrices passes each price to
 * its own setter, and an empty or zero current price leaves the label as it was.
 */
#include "game/shop/lots/DiscountRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "game/gui/labels/PriceRenderer.h"

SCENE_CLASS(DiscountRenderer, Component, curPrice, oldPrice, crossedLine, colorizeCrossedLineAsMoneyLabel)

void DiscountRenderer::SetCurPrice(const std::optional<ProfileInfo::Price>& price) {
    if (ProfileInfo::IsAny(price)) curPrice->Price(*price);
}

void DiscountRenderer::SetOldPrice(const std::optional<ProfileInfo::Price>& price, bool isOldPriceActive) {
    // Both the flag and a price are needed. Otherwise the label is hidden, so that no earlier
    // amount stays visible.
    const bool isShown = isOldPriceActive && price;
    oldPrice->object.Active(isShown);
    if (!isShown) return;

    oldPrice->Price(*price);
    if (!colorizeCrossedLineAsMoneyLabel || !crossedLine) return;
    const Colour money = price->MoneySpecificColor();
    // The line keeps its own alpha.
    crossedLine->colour = {money.r, money.g, money.b, crossedLine->colour.a};
}

void DiscountRenderer::SetupPrices(const std::optional<ProfileInfo::Price>& current, const std::optional<ProfileInfo::Price>& old,
                                   bool isOldPriceActive) {
    SetCurPrice(current);
    SetOldPrice(old, isOldPriceActive);
}
