/*
 * Shows an old price as text with a line through it, and colours both in the price's currency if
 * set up so. Both ways of setting an amount end in StretchLine, which fits the line to the text.
 */
#include "game/shop/lots/OldPriceRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/options/Edition.h"

SCENE_CLASS(OldPriceRenderer, Component, wrapper, oldPriceAmount, sprRedLine, oldCurrencyCoins, colorizeCrossedLineAsMoneyLabel)

static constexpr float lineOverhang = 40;  // at both ends together

void OldPriceRenderer::WhenWoken() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &OldPriceRenderer::StretchLine);  // the font may change
}

void OldPriceRenderer::OldPrice(const ProfileInfo::Price& price) {
    oldPrice = price;
    OldPriceAmount(price.LocalizedValue());
    MiscTools::SetMoneySpecificColorIfCan(oldPriceAmount, price);
    // Only red, green and blue change; the line keeps its alpha.
    if (sprRedLine && colorizeCrossedLineAsMoneyLabel) {
        const Colour money = price.MoneySpecificColor();
        sprRedLine->colour = {money.r, money.g, money.b, sprRedLine->colour.a};
    }
    if (oldCurrencyCoins) oldCurrencyCoins->picture = Format(Edition::Current().pictures.coins, price.SpriteName());
}

std::string OldPriceRenderer::OldPriceAmount() const {
    return oldPriceAmount->text;
}

// The text must be set before the line is stretched, because the width is measured from it.
void OldPriceRenderer::OldPriceAmount(const std::string& text) {
    oldPriceAmount->text = text;
    StretchLine();
}

void OldPriceRenderer::SetActive(bool on) {
    // Skips the call if nothing would change.
    if (wrapper->Active() != on) wrapper->Active(on);
}

void OldPriceRenderer::StretchLine() {
    // A text 120 wide gets a line of 160.
    if (sprRedLine) sprRedLine->dimensions.x = oldPriceAmount->Area().width + lineOverhang;
}
