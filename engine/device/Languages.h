#pragma once

#include <string_view>

// What the device's locale doesn't tell itself about the languages that phones are sold with.
struct Language {
    std::string_view code, threeLetter, name;
    std::string_view groupSeparator, decimalSeparator;
};

// A region whose numbers are written in another way than its language's.
struct RegionalNumbers {
    std::string_view culture;  // "de-AT"
    std::string_view groupSeparator, decimalSeparator;
};

const Language* FindLanguage(std::string_view code);  // none when unknown
const RegionalNumbers* FindRegionalNumbers(std::string_view culture);
