/*
 * Picks the table's language for a browser, with English as the fallback.
 */
#include "servers/gameserver/wording/Language.h"

#include <algorithm>

Language Language::English() {
    // English must stay first in the table, although its index is 2.
    return languages.front();
}

// Browsers list their languages best first: "pt-BR, pt;q=0.9, es;q=0.8".
Language Language::OfBrowser(std::string_view acceptLanguage) {
    for (size_t at = 0; (at = acceptLanguage.find_first_not_of(", ", at)) != acceptLanguage.npos; at = acceptLanguage.find(',', at)) {
        // Region and weight are cut off, so "pt-BR" is looked up as "pt".
        const std::string_view tag = acceptLanguage.substr(at, acceptLanguage.find_first_of("-;, ", at) - at);
        if (const auto found = std::ranges::find(languages, tag, &Language::tag); found != languages.end()) return *found;
    }
    return English();
}
