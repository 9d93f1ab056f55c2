#pragma once

#include <string_view>

// What the device's locale doesn't say about its language. The table covers the languages that phones are sold with.
struct Language {
    std::string_view code, threeLetter, name;
    std::string_view groupSeparator, decimalSeparator;
};

// A region that writes numbers differently from the rest of its language.
struct RegionalNumbers {
    std::string_view culture;  // "de-AT"
    std::string_view groupSeparator, decimalSeparator;
};

const Language* FindLanguage(std::string_view code);  // none when unknown
const RegionalNumbers* FindRegionalNumbers(std::string_view culture);
