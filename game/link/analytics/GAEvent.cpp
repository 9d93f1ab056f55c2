/*
 * Sorts an amount into a range whose bounds depend on the currency.
 */
#include "game/link/analytics/GAEvent.h"

#include <stdexcept>

#include "game/link/profile/Price.h"

GAEvent::Subject GAEvent::Converter::ToQuantitySubject(int amount, ProfileInfo::PriceCurrency currency) {
    using enum Subject;
    switch (currency) {
        case ProfileInfo::PriceCurrency::Gold:
            // The first bound that fits wins: 7 gold is above 1 and 5 but not 10, so it gives
            // From6To10. Negative amounts fall into From0To1.
            return amount <= 1 ? From0To1 : amount <= 5 ? From2To5 : amount <= 10 ? From6To10 : amount <= 25 ? From11To25 : MoreThan25;
        case ProfileInfo::PriceCurrency::Silver:
            if (amount > 4000) return MoreThan4000;
            return amount <= 1000 ? From0To1000 : amount <= 2000 ? From1001To2000 : amount <= 3000 ? From2001To3000 : From3001To4000;
    }
    throw std::out_of_range("currency");
}
