#pragma once

#include <string>

// How a region writes numbers.
struct Culture {
    std::string name = "en-US";  // language and region
    std::string groupSeparator = ",", decimalSeparator = ".", negativeSign = "-";
    int firstGroup = 3, otherGroups = 3;  // digits, from the right: 12,34,567 has groups of 3, then 2

    std::string Number(double value, int decimals = 0) const;  // rounded

    static Culture Of(const std::string& language, const std::string& country);
};
