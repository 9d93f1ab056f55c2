#pragma once

#include <string>

namespace DecimalExtensions {
// A store's price as people of that currency write it: "$12.50"; "12.50 XYZ" when the currency isn't known.
std::string FormatCurrency(double amount, const std::string& currencyCode);
}
