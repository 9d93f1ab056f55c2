#pragma once

#include <optional>
#include <string>

// What is sold for real money through the device's store. There is none yet, so it never has a product.
namespace IAPManager {
struct StoreProduct {
    std::string localizedPrice;  // as the store writes it
    double price = 0;
    std::string currency;  // "EUR"
};
inline std::optional<StoreProduct> FindProduct(const std::string& productId) {
    return {};
}
}
