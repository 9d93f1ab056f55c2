#include "game/foundation/tools/DecimalExtensions.h"

#include <cmath>
#include <cstdio>

#include "engine/device/Culture.h"
#include "game/foundation/tools/Format.h"

namespace {
// How a currency's own people write it. These are what stores sell in most; all others get their code.
struct Currency {
    const char* code;
    const char* language;
    const char* country;
    const char* symbol;
    bool symbolFirst;
    int decimals;
};
constexpr Currency currencies[] = {
    {"USD", "en", "US", "$", true, 2},    {"EUR", "de", "DE", "€", false, 2},  {"GBP", "en", "GB", "£", true, 2},
    {"RUB", "ru", "RU", "₽", false, 2},   {"UAH", "uk", "UA", "₴", false, 2},  {"KZT", "kk", "KZ", "₸", false, 2},
    {"PLN", "pl", "PL", "zł", false, 2},  {"CZK", "cs", "CZ", "Kč", false, 2}, {"TRY", "tr", "TR", "₺", true, 2},
    {"BRL", "pt", "BR", "R$ ", true, 2},  {"INR", "hi", "IN", "₹", true, 2},   {"JPY", "ja", "JP", "¥", true, 0},
    {"KRW", "ko", "KR", "₩", true, 0},    {"CNY", "zh", "CN", "¥", true, 2},   {"VND", "vi", "VN", "₫", false, 0},
    {"CHF", "de", "CH", "CHF ", true, 2}, {"SEK", "sv", "SE", "kr", false, 2}, {"NOK", "nb", "NO", "kr", false, 2},
};

}

std::string DecimalExtensions::FormatCurrency(double amount, const std::string& currencyCode) {
    const std::string code = Uppered(currencyCode);
    for (const Currency& currency : currencies) {
        if (code != currency.code) continue;
        const std::string number = Culture::Of(currency.language, currency.country).Number(std::abs(amount), currency.decimals);
        const std::string text = currency.symbolFirst ? currency.symbol + number : number + " " + currency.symbol;
        return amount < 0 ? "-" + text : text;
    }
    char number[64];
    std::snprintf(number, sizeof number, "%.2f ", amount);
    return number + code;
}
