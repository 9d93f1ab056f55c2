#include "game/hangar/parameters/DeltaProgressBar.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/layout/Layout.h"
#include "game/options/GameData.h"

SCENE_CLASS(DeltaProgressBar, ProgressBar, deltaSpritePos, deltaSpriteNeg, minDeltaSpriteLength, deltaSpriteLeftBorder,
            moveDeltaLabelForTheValueLabel, spaceBetweenValueAndDeltaLabels, showDeltaSign, addArrowSymbolToDeltaLabel,
            valueHorizontalLayout, arrowSpritePos, arrowSpriteNeg, titleLabel, valueLabel, deltaLabel, decimalDigits, deltaDelimiter,
            positiveColor, negativeColor, valueSuffix, valueFactor)

static constexpr float tiny = 1e-6f;

static double Rounded(double value, int digits) {
    const double scale = std::pow(10, digits);
    return std::nearbyint(value * scale) / scale;
}

// Formats a number for the player's language, with no more decimals than necessary.
static std::string Written(double value, int mostDigits) {
    int digits = 0;
    while (digits < mostDigits && Rounded(value, digits) != Rounded(value, mostDigits)) ++digits;
    return (GameData::instance ? GameData::instance->cultureInfo : Culture()).Number(value, digits);
}

void DeltaProgressBar::PrimaryMax(float value) {
    primaryMax = value;
    Repaint();
}

void DeltaProgressBar::SecondaryMax(float value) {
    secondaryMax = value;
    Repaint();
}

std::string DeltaProgressBar::Title() const {
    return titleLabel->text;
}

void DeltaProgressBar::Title(const std::string& text) {
    titleLabel->text = text;
}

void DeltaProgressBar::Repaint() {
    // 1. Show the present and the new value.
    const float full = std::max(primaryMax, secondaryMax);
    Percentage(full > tiny ? PrimaryValue / full : 0);
    valueLabel->text = Written(Rounded(SecondaryValue * valueFactor, decimalDigits), decimalDigits) + valueSuffix;

    // 2. Show only the marks that fit the difference.
    const float delta = SecondaryValue - PrimaryValue;
    const bool isGain = delta >= tiny, isLoss = delta <= -tiny;
    deltaLabel->object.Active(isGain || isLoss);
    deltaSpritePos->object.Active(isGain);
    deltaSpriteNeg->object.Active(isLoss);
    if (arrowSpritePos) arrowSpritePos->Active(isGain);
    if (arrowSpriteNeg) arrowSpriteNeg->Active(isLoss);
    if (deltaDelimiter) deltaDelimiter->Active(isGain || isLoss);
    if (!isGain && !isLoss) return;

    // 3. Show how large it is.
    PlaceStripe(isGain ? *deltaSpritePos : *deltaSpriteNeg, full > tiny ? Clamp01(std::abs(delta) / full) : 1, isGain);
    WriteDelta(delta);
}

// A gain continues from the end of the fill. A loss covers the part that the fill would lose.
void DeltaProgressBar::PlaceStripe(SlicedSprite& stripe, float share, bool isGain) {
    const float start = usedFillerSprite->object.pose.position.x;
    const float edge = usedFillerSprite->object.Active() ? FillerEdge() : start;
    const float length = share * clearSize;  // only the part that stretches, without the filler's fixed ends
    const float right = isGain ? std::min(edge + length, start + fullSize) : edge;
    // Each of the two stripes has its own picture, whose ends don't stretch.
    const float fixedEnds = isGain ? deltaSpriteLeftBorder + rightBorder : rightGradientBorder + leftGradientBorder;

    stripe.object.pose.position.x = right;
    stripe.dimensions.x = std::max(minDeltaSpriteLength, std::ceil(length / stripe.scale.x + fixedEnds));
    if (deltaDelimiter) deltaDelimiter->pose.position.x = right - stripe.dimensions.x * stripe.scale.x;
}

void DeltaProgressBar::WriteDelta(float delta) {
    const bool isGain = delta > 0;
    const char* arrow = !addArrowSymbolToDeltaLabel ? "" : isGain ? ARROW_UP : ARROW_DOWN;
    const char* sign = !showDeltaSign ? "" : isGain ? "+" : "-";
    deltaLabel->colour = isGain ? positiveColor : negativeColor;
    // One decimal at most, even if the value has more.
    const std::string difference = Written(Rounded(std::abs(delta) * valueFactor, decimalDigits), /*mostDigits=*/1);
    deltaLabel->text = Format("{0}  {1}{2}", arrow, sign, difference);

    if (valueHorizontalLayout)
        valueHorizontalLayout->Align();
    else if (moveDeltaLabelForTheValueLabel)
        deltaLabel->object.pose.position.x =
            valueLabel->object.pose.position.x - valueLabel->Area().width - spaceBetweenValueAndDeltaLabels;
}
