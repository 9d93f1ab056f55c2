#pragma once

#include <chrono>
#include <string>

#include "engine/platform/Billing.h"

// A purchase that the store has completed and the game server has credited.
struct IAPPayment {
    explicit IAPPayment(const Billing::Product& bought) : product(bought), receipt(bought.receipt) {}

    Billing::Product product;
    std::string receipt;  // of the product; a secret
    // Spare: nothing reads it.
    std::chrono::system_clock::time_point created = std::chrono::system_clock::now();
};
