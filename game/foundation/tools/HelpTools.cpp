/*
 * Small helpers for controls, angles and coloured or capitalised texts, which keep no state.
 * ApplySensitivity bends a control's output with a cube or, through PowerA, a cube root.
 */
#include "game/foundation/tools/HelpTools.h"

#include <bit>
#include <cmath>
#include <cstdint>
#include <cstdio>

#include "engine/base/LetterCase.h"
#include "engine/base/Utf8.h"
#include "engine/device/Device.h"
#include "engine/math/Maths.h"

bool HelpTools::Approximately(float a, float b, float tolerance) {
    return std::abs(a - b) < tolerance;
}

bool HelpTools::Approximately(double a, double b, double tolerance) {
    return std::abs(a - b) < tolerance;
}

// At 0.25 half of the result is the cube, so 0.5 becomes 0.25 + 0.0625 = 0.3125. Above 0.5 the
// root is taken of the size and the sign put back, because PowerA can't take a negative base.
float HelpTools::ApplySensitivity(float value, float sensitivity) {
    if (Approximately(sensitivity, 0.5f)) return value;
    const float curveShare = std::abs(1 - 2 * sensitivity);  // how much of the result is the curve; the rest is the value itself
    if (sensitivity < 0.5f) return (1 - curveShare) * value + curveShare * value * value * value;
    const float size = std::abs(value);
    const float root = float(PowerA(size, 1 / 3.f));
    return (value < 0 ? -1 : 1) * ((1 - curveShare) * size + curveShare * root);
}

// Apart from a constant, the bits of a double are nearly its logarithm.
double HelpTools::PowerA(double a, double b) {
    constexpr int64_t one = 0x3FEF127F00000000;  // the bits of 1, less a correction that halves the error
    const int64_t logarithm = std::bit_cast<int64_t>(a) - one;
    // Multiplying a logarithm by b raises the number to the power b; adding the offset again makes
    // the result the bits of a double.
    return std::bit_cast<double>(int64_t(b * double(logarithm) + double(one)));
}

float HelpTools::ClampAngle(float value, float min, float max) {
    if (DeltaAngle(value, min) > 0) return min;
    if (DeltaAngle(value, max) < 0) return max;
    return value;
}

std::string HelpTools::ToSprite2dColorFormatString(Colour color, std::string_view toolkitFormatStringPrefix) {
    std::string text(toolkitFormatStringPrefix);
    for (float part : {color.r, color.g, color.b, color.a}) {
        char digits[16];
        // The part is cut, not rounded: 0.5 gives 127, written "7F".
        std::snprintf(digits, sizeof digits, "%02X", int(part * 255));
        text += digits;
    }
    return text;
}

std::string HelpTools::MakeFirstLetterBigAndSmallAnother(const std::string& text) {
    const std::string first = FirstCharacters(text, 1);
    // The rest begins after the first character's bytes, which may be more than one.
    return InCapitals(first) + InSmallLetters(std::string_view(text).substr(first.size()));
}

void HelpTools::OpenURL(const std::string& url) {
    Device::OpenLink(url);
}
