#include "game/link/catalogue/SimplePrice.h"

SimplePrice SimplePrice::FromDictionary(const Json& dict) {
    const auto price = ProfileInfo::Price::FromDictionary(dict);
    return {price.currency, price.value};
}
