#include "game/link/profile/Price.h"

#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/Edition.h"
#include "game/options/MiscToolsNumbers.h"

namespace ProfileInfo {
Price Price::FromDictionary(const Json& dict) {
    return {JsonPrefs(dict).ValueInt("value"), CollectionExtensions::ExtractOrDefault(dict, "currency", PriceCurrency::Silver)};
}

Json Price::ToDictionary() const {
    return {{"currency", ::ToString(currency)}, {"value", std::to_string(value)}};  // battle reports need the amount as text
}

std::string Price::ToString() const {
    return Format("(currency: {0}, value = {1})", currency, value);
}

std::string Price::LocalizedValue() const {
    return MiscTools::GetCultureSpecificFormatOfNumber(value);
}

std::string Price::SpriteName() const {
    return Lowered(::ToString(currency));
}

Colour Price::MoneySpecificColor() const {
    const Edition::Money& money = Edition::Current().money;
    return currency == PriceCurrency::Gold ? money.gold : money.silver;
}

std::string Price::GetBankSpriteByPriceRange() const {
    if (value < 0) return "gold_0";  // no price is negative
    // There are six pictures, each for 5 gold or 1000 silver more than the one before. The last is also for all larger sums.
    const bool isGold = currency == PriceCurrency::Gold;
    const int step = isGold ? 5 : 1000;
    return (isGold ? "gold_" : "silver_") + std::to_string(std::min(std::max(value - 1, 0) / step, 5));
}

bool Price::PlayerHasThisMoney() const {
    return GetMoneyValue(currency) >= value;
}
}
