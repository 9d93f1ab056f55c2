#pragma once

#include <string>

#include "game/gui/labels/ProgressBar.h"

class HorizontalLayout;
class TextMesh;

// Compares what the player has with what they would get. The bar's length shows what they have, and the number on it what they would get.
// A stripe and a second number show the difference.
class DeltaProgressBar : public ProgressBar {
public:
    static constexpr const char *ARROW_UP = "▲", *ARROW_DOWN = "▼";

    Ref<SlicedSprite> deltaSpritePos, deltaSpriteNeg;  // the stripes for a gain and a loss, anchored at their right ends
    float minDeltaSpriteLength = 0;
    float deltaSpriteLeftBorder = 0;             // the left end of the stripe for a gain, which doesn't stretch
    bool moveDeltaLabelForTheValueLabel = true;  // keeps deltaLabel to the left of valueLabel
    float spaceBetweenValueAndDeltaLabels = 15;
    bool showDeltaSign = false, addArrowSymbolToDeltaLabel = true;
    Ref<HorizontalLayout> valueHorizontalLayout;      // optional: places the two labels
    Ref<SceneObject> arrowSpritePos, arrowSpriteNeg;  // optional
    Ref<TextMesh> titleLabel, valueLabel, deltaLabel;
    int decimalDigits = 0;
    Ref<SceneObject> deltaDelimiter;  // optional: marks the stripe's left end
    Colour positiveColor, negativeColor;
    std::string valueSuffix;
    float valueFactor = 1;  // converts the catalogue's unit to that of the labels

    float PrimaryValue = 0, SecondaryValue = 0;  // what the player has and would get; shown by the next Repaint
    float PrimaryMax() const { return primaryMax; }
    void PrimaryMax(float value);  // repaints, like SecondaryMax
    float SecondaryMax() const { return secondaryMax; }
    void SecondaryMax(float value);

    void Repaint();

    // Spare: nothing calls these.
    std::string Title() const;
    void Title(const std::string& text);

private:
    void PlaceStripe(SlicedSprite& stripe, float share, bool isGain);
    void WriteDelta(float delta);

    float primaryMax = 0, secondaryMax = 0;  // the larger one means a full bar
};
