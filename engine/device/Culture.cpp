#include "engine/device/Culture.h"

#include "engine/device/Languages.h"

#include <algorithm>
#include <cstdio>

Culture Culture::Of(const std::string& language, const std::string& country) {
    const Language* known = FindLanguage(language);
    if (!known) return {};

    Culture culture{.name = country.empty() ? language : language + "-" + country,
                    .groupSeparator = std::string(known->groupSeparator),
                    .decimalSeparator = std::string(known->decimalSeparator)};
    if (const RegionalNumbers* region = FindRegionalNumbers(culture.name)) {
        culture.groupSeparator = region->groupSeparator;
        culture.decimalSeparator = region->decimalSeparator;
    }
    if (country == "IN" || language == "hi") culture.otherGroups = 2;
    return culture;
}

std::string Culture::Number(double value, int decimals) const {
    // 1. Plain digits. "%.*f" writes a point, because the program never leaves the C locale.
    char plain[400];
    std::snprintf(plain, sizeof plain, "%.*f", std::clamp(decimals, 0, 15), value);
    std::string digits = plain;
    const bool negative = digits[0] == '-' && digits.find_first_of("123456789") != std::string::npos;
    if (digits[0] == '-') digits.erase(0, 1);
    if (digits.find_first_not_of("0123456789.") != std::string::npos) return plain;  // infinite, or not a number

    // 2. The part after the point.
    std::string end;
    if (const size_t point = digits.find('.'); point != std::string::npos) {
        end = decimalSeparator + digits.substr(point + 1);
        digits.resize(point);
    }

    // 3. Digit groups, from the right.
    for (int at = int(digits.size()) - firstGroup; at > 0; at -= otherGroups) digits.insert(size_t(at), groupSeparator);
    return (negative ? negativeSign : "") + digits + end;
}
