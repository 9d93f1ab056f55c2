/*
 * Replaces the marks for an edition in a text with its name or short name, in the case in which
 * the mark is written. Without a name the text comes back unchanged.
 */
#include "tools/packer/Edition.h"

#include <algorithm>
#include <cctype>

// The letter is taken as unsigned char because tolower and toupper are undefined for negative
// values other than EOF.
static std::string Converted(std::string text, int (*convert)(int)) {
    std::ranges::transform(text, text.begin(), [=](unsigned char letter) { return char(convert(letter)); });
    return text;
}

std::string Edition::FillIn(std::string text) const {
    if (name.empty()) return text;
    const std::pair<std::string, std::string> marks[] = {{"{Edition}", name},
                                                         {"{edition}", Converted(name, std::tolower)},
                                                         {"{EDITION}", Converted(name, std::toupper)},
                                                         {"{XX}", shortName},
                                                         {"{xx}", Converted(shortName, std::tolower)}};
    // The search goes on behind the inserted value, so a value that holds its own mark can't make
    // this loop forever.
    for (const auto& [mark, value] : marks)
        for (size_t at = 0; (at = text.find(mark, at)) != text.npos; at += value.size()) text.replace(at, mark.size(), value);
    return text;
}
