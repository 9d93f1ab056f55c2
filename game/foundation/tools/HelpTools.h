#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Json.h"

// Tools for the interface and the controls. HelpToolsLooks.h has those that change texts and sprites.
namespace HelpTools {
bool Approximately(float a, float b, float tolerance = 0.000001f);
bool Approximately(double a, double b, double tolerance = 0.000001);

// The output of a control that the player has moved by `value`, which is from -1 to 1. A sensitivity of 0.5 returns `value` itself, a lower
// one less, a higher one more.
float ApplySensitivity(float value, float sensitivity);
double PowerA(double a, double b);  // a to the power b: fast, and accurate to a few percent

float ClampAngle(float value, float min, float max);  // degrees

// The code that colours all text after it in a label: "^CFFCC00FF".
std::string ToSprite2dColorFormatString(Colour color, std::string_view toolkitFormatStringPrefix = "^C");
std::string MakeFirstLetterBigAndSmallAnother(const std::string& text);

void OpenURL(const std::string& url);

// Finds the value with this name: TryParseToEnum(text, type, ModuleType::None, {.ignoreCase = true})
struct EnumParsing {
    bool showWarning = false;  // logs a text that isn't a name
    bool ignoreCase = false;
};
template <NamedEnum E>
bool TryParseToEnum(std::string_view text, E& value, E defaultValue, EnumParsing how = {}) {
    value = defaultValue;
    // FromString ignores upper and lower case.
    if (const auto parsed = FromString<E>(text); parsed && (how.ignoreCase || ToString(*parsed) == text)) {
        value = *parsed;
        return true;
    }
    if (how.showWarning) DT::LogError("Can't parse value {0} to enum of type {1}", std::string(text), EnumName(E{}));
    return false;
}
// The same, but a text that isn't a name gives the lowest value. For this, values below 0 count as the highest ones.
template <NamedEnum E>
bool TryParseToEnum(std::string_view text, E& value, bool ignoreCase = false) {
    const auto lowest =
        std::ranges::min(EnumEntries(E{}), {}, [](const EnumEntry& one) { return static_cast<unsigned long long>(one.value); });
    return TryParseToEnum(text, value, static_cast<E>(lowest.value), {.ignoreCase = ignoreCase});
}
template <NamedEnum E>
E GetParsedEnumValue(std::string_view text, E defaultValue, EnumParsing how = {}) {
    E value;
    TryParseToEnum(text, value, defaultValue, how);
    return value;
}

// Spare: a record that is stored as a JSON object.
struct IDictTransformable {
    virtual ~IDictTransformable() = default;
    virtual Json ToDictionary() = 0;
    virtual void LoadFromDictionary(const Json& dict) = 0;
};
}
