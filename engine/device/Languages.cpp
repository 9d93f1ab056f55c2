/*
 * Finds a language's names and number separators in one constant table, and the separators of
 * regions that deviate from their language in a second one. Both lookups walk their table from the
 * start and return a pointer to the matching row, or null. The rows are constants, so such a
 * pointer stays valid for the whole run and nobody has to free it.
 */
#include "engine/device/Languages.h"

namespace {
// Groups are joined by a non-breaking space, so that a number never wraps.
#define BLANK "\u00A0"

// In the order of the fields: code, three-letter code, name, group separator, decimal separator.
// So 1234.5 is 1,234.5 for "en" and 1.234,5 for "de". The separators are texts, not single
// characters, because BLANK takes two bytes in UTF-8. Norwegian has two rows, "nb" and "no", since
// the lookup knows no aliases.
constexpr Language languages[] = {
    {"ar", "ara", "Arabic", ",", "."},       {"az", "aze", "Azerbaijani", ".", ","},  {"ba", "bak", "Bashkir", BLANK, ","},
    {"be", "bel", "Belarusian", BLANK, ","}, {"bg", "bul", "Bulgarian", BLANK, ","},  {"ca", "cat", "Catalan", ".", ","},
    {"cs", "ces", "Czech", BLANK, ","},      {"da", "dan", "Danish", ".", ","},       {"de", "deu", "German", ".", ","},
    {"el", "ell", "Greek", ".", ","},        {"en", "eng", "English", ",", "."},      {"es", "spa", "Spanish", ".", ","},
    {"et", "est", "Estonian", BLANK, ","},   {"fa", "fas", "Persian", ",", "."},      {"fi", "fin", "Finnish", BLANK, ","},
    {"fr", "fra", "French", BLANK, ","},     {"he", "heb", "Hebrew", ",", "."},       {"hi", "hin", "Hindi", ",", "."},
    {"hr", "hrv", "Croatian", ".", ","},     {"hu", "hun", "Hungarian", BLANK, ","},  {"hy", "hye", "Armenian", BLANK, ","},
    {"id", "ind", "Indonesian", ".", ","},   {"it", "ita", "Italian", ".", ","},      {"ja", "jpn", "Japanese", ",", "."},
    {"ka", "kat", "Georgian", BLANK, ","},   {"kk", "kaz", "Kazakh", BLANK, ","},     {"ko", "kor", "Korean", ",", "."},
    {"ky", "kir", "Kyrgyz", BLANK, ","},     {"lt", "lit", "Lithuanian", BLANK, ","}, {"lv", "lav", "Latvian", BLANK, ","},
    {"mn", "mon", "Mongolian", ",", "."},    {"ms", "msa", "Malay", ",", "."},        {"nb", "nob", "Norwegian", BLANK, ","},
    {"nl", "nld", "Dutch", ".", ","},        {"no", "nor", "Norwegian", BLANK, ","},  {"pl", "pol", "Polish", BLANK, ","},
    {"pt", "por", "Portuguese", ".", ","},   {"ro", "ron", "Romanian", ".", ","},     {"ru", "rus", "Russian", BLANK, ","},
    {"sk", "slk", "Slovak", BLANK, ","},     {"sl", "slv", "Slovenian", ".", ","},    {"sr", "srp", "Serbian", ".", ","},
    {"sv", "swe", "Swedish", BLANK, ","},    {"tg", "tgk", "Tajik", BLANK, ","},      {"th", "tha", "Thai", ",", "."},
    {"tk", "tuk", "Turkmen", BLANK, ","},    {"tr", "tur", "Turkish", ".", ","},      {"tt", "tat", "Tatar", BLANK, ","},
    {"uk", "ukr", "Ukrainian", BLANK, ","},  {"uz", "uzb", "Uzbek", BLANK, ","},      {"vi", "vie", "Vietnamese", ".", ","},
    {"zh", "zho", "Chinese", ",", "."},
};

// A row replaces both separators, even if one is the same as the language's: "de-AT" changes the
// point of "de" to a blank but repeats its comma. "de-CH" changes both, which gives 1’234.5.
constexpr RegionalNumbers regions[] = {
    {"de-AT", BLANK, ","}, {"de-CH", "\u2019", "."}, {"de-LI", "\u2019", "."}, {"en-ZA", BLANK, ","},
    {"es-DO", ",", "."},   {"es-GT", ",", "."},      {"es-HN", ",", "."},      {"es-MX", ",", "."},
    {"es-NI", ",", "."},   {"es-PA", ",", "."},      {"es-PE", ",", "."},      {"es-PR", ",", "."},
    {"es-SV", ",", "."},   {"es-US", ",", "."},      {"it-CH", "\u2019", "."}, {"pt-PT", BLANK, ","},
};
}

const Language* FindLanguage(std::string_view code) {
    // The whole code must match, in lower case: "DE" and "de-AT" find nothing.
    for (const Language& language : languages)
        if (language.code == code) return &language;
    return nullptr;
}

const RegionalNumbers* FindRegionalNumbers(std::string_view culture) {
    // The key needs the hyphen and the capitals of the table, so "de_AT" finds nothing.
    for (const RegionalNumbers& region : regions)
        if (region.culture == culture) return &region;
    return nullptr;
}
