/*
 * Writes a price by imitation: each known currency has a sample of the same number, and a new
 * amount takes over what the sample shows. FormatCurrency looks up the code in the table and hands
 * the sample to FormatLike, which reads off the separators, the group size and the count of
 * decimals, lets Culture write the amount with them, and puts the sample's surrounding text back.
 * A code that isn't in the table gives two decimals and the code itself. Nothing is kept between
 * calls.
 */
#include "game/foundation/tools/DecimalExtensions.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <string_view>

#include "engine/device/Culture.h"
#include "game/foundation/tools/Format.h"

namespace {
// `sample` is how a currency's own country writes 1234567.5 of it, with as many decimals as are usual there. Where the game's font lacks
// the currency's sign, the sample has its code.
struct Currency {
    std::string_view code, sample;
};
// A new row must fit what FormatLike reads. The digits are those of 1234567 with a separator after
// the first group, and the text around the number has no digits, because the first '1' and the
// last digit mark its ends. Decimals may be absent, as in "¥1,234,567", or be three, as in "BHD
// 1,234,567.500". The search goes from the top and needs no sorting, but the codes must be in
// capitals.
constexpr Currency currencies[] = {
    {"AED", "AED 1,234,567.50"},  {"AFN", "AFN 1,234,567"},     {"ALL", "1 234 567 Lekë"},    {"AMD", "1 234 567,50 AMD"},
    {"ANG", "NAf. 1,234,567.50"}, {"AOA", "1 234 567,50 Kz"},   {"ARS", "$ 1.234.567,50"},    {"AUD", "$1,234,567.50"},
    {"AWG", "Afl. 1.234.567,50"}, {"AZN", "1.234.567,50 AZN"},  {"BAM", "1.234.567,50 KM"},   {"BBD", "$1,234,567.50"},
    {"BDT", "BDT 12,34,567.50"},  {"BGN", "1 234 567,50 лв."},  {"BHD", "BHD 1,234,567.500"}, {"BIF", "1.234.567 FBu"},
    {"BMD", "$1,234,567.50"},     {"BND", "$ 1.234.567,50"},    {"BOB", "Bs 1.234.567,50"},   {"BRL", "R$ 1.234.567,50"},
    {"BSD", "$1,234,567.50"},     {"BTN", "Nu. 12,34,567.50"},  {"BWP", "P 1,234,567.50"},    {"BYN", "1 234 567,50 Br"},
    {"BZD", "$1,234,567.50"},     {"CAD", "$1,234,567.50"},     {"CDF", "FC 1.234.567,50"},   {"CHF", "CHF 1’234’567.50"},
    {"CLP", "$1.234.567"},        {"CNY", "¥1,234,567.50"},     {"COP", "$ 1.234.567,50"},    {"CRC", "₡1 234 567,50"},
    {"CUP", "$1,234,567.50"},     {"CVE", "1 234 567,50 CVE"},  {"CZK", "1 234 567,50 Kč"},   {"DJF", "1 234 567 Fdj"},
    {"DKK", "1.234.567,50 kr."},  {"DOP", "RD$1,234,567.50"},   {"DZD", "1 234 567,50 DA"},   {"EGP", "EGP 1,234,567.50"},
    {"ERN", "Nfk 1,234,567.50"},  {"ETB", "Br 1,234,567.50"},   {"EUR", "1.234.567,50 €"},    {"FJD", "$1,234,567.50"},
    {"FKP", "£1,234,567.50"},     {"GBP", "£1,234,567.50"},     {"GEL", "1 234 567,50 GEL"},  {"GHS", "GH₵1,234,567.50"},
    {"GIP", "£1,234,567.50"},     {"GMD", "D 1,234,567.50"},    {"GNF", "1 234 567 FG"},      {"GTQ", "Q 1,234,567.50"},
    {"GYD", "$1,234,567.50"},     {"HKD", "HK$1,234,567.50"},   {"HNL", "L 1,234,567.50"},    {"HTG", "1 234 567,50 G"},
    {"HUF", "1 234 567,50 Ft"},   {"IDR", "Rp 1.234.567,50"},   {"ILS", "1,234,567.50 ₪"},    {"INR", "₹12,34,567.50"},
    {"IQD", "IQD 1,234,567"},     {"IRR", "IRR 1,234,567"},     {"ISK", "1.234.567 kr."},     {"JMD", "$1,234,567.50"},
    {"JOD", "JOD 1,234,567.500"}, {"JPY", "¥1,234,567"},        {"KES", "Ksh 1,234,567.50"},  {"KGS", "1 234 567,50 сом"},
    {"KHR", "1.234.567,50 KHR"},  {"KMF", "1,234,567 CF"},      {"KPW", "KPW 1,234,567"},     {"KRW", "₩1,234,567"},
    {"KWD", "KWD 1,234,567.500"}, {"KYD", "$1,234,567.50"},     {"KZT", "1 234 567,50 ₸"},    {"LAK", "₭1.234.567"},
    {"LBP", "LBP 1,234,567"},     {"LKR", "Rs. 12,34,567.50"},  {"LRD", "$1,234,567.50"},     {"LYD", "LYD 1.234.567,500"},
    {"MAD", "1.234.567,50 MAD"},  {"MDL", "1.234.567,50 L"},    {"MGA", "Ar 1,234,567"},      {"MKD", "1.234.567,50 ден."},
    {"MMK", "1,234,567 K"},       {"MNT", "₮ 1,234,567.50"},    {"MOP", "MOP$1,234,567.50"},  {"MRU", "1 234 567,50 UM"},
    {"MUR", "Rs 1 234 567.50"},   {"MVR", "Rf 1,234,567.50"},   {"MWK", "MK 1,234,567.50"},   {"MXN", "$1,234,567.50"},
    {"MYR", "RM 1,234,567.50"},   {"MZN", "1 234 567,50 MTn"},  {"NAD", "$1 234 567,50"},     {"NGN", "₦1,234,567.50"},
    {"NIO", "C$1,234,567.50"},    {"NOK", "1 234 567,50 kr"},   {"NPR", "NPR 12,34,567.50"},  {"NZD", "$1,234,567.50"},
    {"OMR", "OMR 1,234,567.500"}, {"PAB", "B/. 1,234,567.50"},  {"PEN", "S/ 1,234,567.50"},   {"PGK", "K 1,234,567.50"},
    {"PHP", "₱1,234,567.50"},     {"PKR", "Rs 1,234,567.50"},   {"PLN", "1 234 567,50 zł"},   {"PYG", "Gs. 1.234.567"},
    {"QAR", "QAR 1,234,567.50"},  {"RON", "1.234.567,50 RON"},  {"RSD", "1.234.567 RSD"},     {"RUB", "1 234 567,50 ₽"},
    {"RWF", "RF 1.234.567"},      {"SAR", "SAR 1,234,567.50"},  {"SBD", "$1,234,567.50"},     {"SCR", "1 234 567,50 SR"},
    {"SDG", "SDG 1,234,567.50"},  {"SEK", "1 234 567,50 kr"},   {"SGD", "$1,234,567.50"},     {"SHP", "£1,234,567.50"},
    {"SLE", "Le 1,234,567.50"},   {"SOS", "S 1,234,567"},       {"SRD", "$ 1.234.567,50"},    {"SSP", "£1,234,567.50"},
    {"STN", "1 234 567,50 Db"},   {"SYP", "1 234 567 LS"},      {"SZL", "E 1,234,567.50"},    {"THB", "฿1,234,567.50"},
    {"TJS", "1 234 567,50 сом."}, {"TMT", "1 234 567,50 TMT"},  {"TND", "1 234 567,500 DT"},  {"TOP", "T$ 1,234,567.50"},
    {"TRY", "₺1.234.567,50"},     {"TTD", "$1,234,567.50"},     {"TWD", "$1,234,567.50"},     {"TZS", "TSh 1,234,567.50"},
    {"UAH", "1 234 567,50 ₴"},    {"UGX", "USh 1,234,567"},     {"USD", "$1,234,567.50"},     {"UYU", "$ 1.234.567,50"},
    {"UZS", "1 234 567,50 so'm"}, {"VES", "Bs.S 1.234.567,50"}, {"VND", "1.234.567 ₫"},       {"VUV", "VT 1,234,567"},
    {"WST", "WS$1,234,567.50"},   {"XAF", "1 234 567 FCFA"},    {"XCD", "$1,234,567.50"},     {"XOF", "1 234 567 F CFA"},
    {"XPF", "1 234 567 FCFP"},    {"YER", "YER 1,234,567"},     {"ZAR", "R 1 234 567,50"},    {"ZMW", "K 1,234,567.50"}};

// With the sample "1.234.567,50 kr." and the amount -9876.5, the number found is "1.234.567,50".
// It gives the group separator ".", groups of 3, the decimal separator "," and 2 decimals, so the
// result is "-9.876,50 kr.".
std::string FormatLike(std::string_view sample, double amount) {
    constexpr std::string_view digits = "0123456789";

    // 1. Separate the number from the text around it.
    const size_t begin = sample.find('1'), end = sample.find_last_of(digits) + 1;
    const std::string_view number = sample.substr(begin, end - begin);

    // 2. The group separator comes after the first group, the decimal separator after the 7.
    const size_t separator = number.find_first_not_of(digits), group = number.find_first_of(digits, separator);
    // The 7 is the last whole digit and occurs nowhere before, so what follows it is the decimal
    // separator with the decimals: ",50".
    const std::string_view decimals = number.substr(number.find('7') + 1);
    // Without decimals the search gives npos. The size, here 0, takes its place, so that the
    // separator is empty and the count of decimals is 0.
    const size_t point = std::min(decimals.find_first_of(digits), decimals.size());
    Culture culture;
    // The separator is cut out as text, not as one char, because a sign such as ’ takes several
    // bytes in UTF-8. In "12,34,567.50", separator is 2 and group is 3, so the count of digits
    // from there finds the 2 of "34".
    culture.groupSeparator = number.substr(separator, group - separator);
    if (culture.groupSeparator == " ") culture.groupSeparator = "\u00a0";  // no line may end inside a number
    // The last group always has 3 digits, the others may have 2.
    culture.otherGroups = int(number.find_first_not_of(digits, group) - group);
    culture.decimalSeparator = decimals.substr(0, point);

    // The number is written without its sign, because the minus belongs before the currency's own
    // sign: "-$5.00", not "$-5.00".
    const std::string text = culture.Number(std::abs(amount), int(decimals.size() - point));
    return (amount < 0 ? "-" : "") + std::string(sample.substr(0, begin)) + text + std::string(sample.substr(end));
}
}

std::string DecimalExtensions::FormatCurrency(double amount, const std::string& currencyCode) {
    // The table has its codes in capitals, so "usd" is found only after this. The fallback below
    // writes the raised code too.
    const std::string code = Uppered(currencyCode);
    const auto known = std::ranges::find(currencies, code, &Currency::code);
    if (known != std::end(currencies)) return FormatLike(known->sample, amount);
    char number[64];
    std::snprintf(number, sizeof number, "%.2f ", amount);
    return number + code;
}
