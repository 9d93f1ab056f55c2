#pragma once

#include <string>

namespace DecimalExtensions {
// A store's price as it is written where that currency is used: "$12.50". If the currency isn't known, it is "12.50 XYZ".
std::string FormatCurrency(double amount, const std::string& currencyCode);
}
