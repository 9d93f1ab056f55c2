#include "engine/sprites/TextLayout.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/base/Utf8.h"

static constexpr char32_t joiner = 0x2060;  // invisible; TextMesh::Plain puts it into colour codes, to disable them
static constexpr size_t longestWord = 32;   // letters; anything longer isn't a word, and may break anywhere

// Removes a colour code, "^CRRGGBBAA", from the beginning of the text. None if there isn't one.
static std::optional<Colour> TakeColour(std::string_view& text) {
    constexpr size_t length = 10;
    if (!text.starts_with("^C") || text.size() < length) return {};
    unsigned bits = 0;
    const char* end = text.data() + length;
    const auto [stop, error] = std::from_chars(text.data() + 2, end, bits, 16);
    if (error != std::errc{} || stop != end) return {};
    text.remove_prefix(length);
    const auto channel = [bits](int shift) { return float(bits >> shift & 0xFF) / 255; };
    return Colour{channel(24), channel(16), channel(8), channel(0)};
}

static bool IsKatakana(char32_t character) {
    return character >= U'ァ' && character <= U'ヾ' && character != U'・';
}

// Chinese and Japanese have no spaces. A line may break next to any of their characters, unless a punctuation mark or a small kana belongs
// to its neighbour.
static bool MayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view
        opening = U"「『（【〈《“(",
        closing = U"。、，．！？：；・」』）】〉》”…〜～％ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,!?:;)%";
    const auto isIdeograph = [](char32_t character) {
        return (character >= 0x3000 && character <= 0x9FFF) || (character >= 0xFF00 && character <= 0xFFEF);
    };
    return (isIdeograph(before) || isIdeograph(after)) && opening.find(before) == opening.npos && closing.find(after) == closing.npos;
}

TextLayout::TextLayout(std::string_view text, const FontData& font, const Settings& settings) {
    if (text.empty()) return;
    letters.reserve(text.size());
    lineWidths.push_back(0);
    Colour colour;
    size_t breakAt = 0;  // the last letter before which this line may break; 0: none yet
    size_t word = 0;     // letters since the last space, or since the last place where a line may break
    while (!text.empty() && (settings.maxLength == 0 || letters.size() < size_t(settings.maxLength))) {
        // 1. Colour codes, and characters that aren't drawn.
        if (settings.inlineStyling)
            if (const auto code = TakeColour(text)) {
                colour = *code;
                continue;
            }
        const char32_t character = TakeCharacter(text);
        if (character == joiner || character == '\r') continue;
        if (character == '\n') {
            lineWidths.push_back(0);
            breakAt = word = 0;
            continue;
        }

        // 2. Add a letter to its line. A line that becomes too long breaks at the last possible place. Japanese loanwords, written in
        // katakana, break only if there is no other place.
        word = character == ' ' ? 0 : word + 1;
        if (settings.wrapWidth > 0 && lineWidths.back() > 0) {
            const char32_t before = letters.back().character;
            const bool mayBreak = MayBreakBetween(before, character), isLoanword = IsKatakana(before) && IsKatakana(character);
            const bool mustBreak = breakAt == 0 && lineWidths.back() + font.Advance(character) > settings.wrapWidth;
            if (mayBreak && (!isLoanword || mustBreak)) {
                breakAt = letters.size();
                word = 1;
            } else if (word > longestWord && mustBreak) {
                breakAt = letters.size();
            }
        }
        letters.push_back({character, colour, lineWidths.back(), int(lineWidths.size()) - 1});
        lineWidths.back() += font.Advance(character);
        if (character == ' ')
            breakAt = letters.size();
        else if (settings.wrapWidth > 0 && lineWidths.back() > settings.wrapWidth && breakAt > 0) {
            Break(breakAt);
            breakAt = 0;
        }
    }
    for (float line : lineWidths) width = std::max(width, line);
}

void TextLayout::Break(size_t first) {
    const float start = first < letters.size() ? letters[first].x : lineWidths.back(), whole = lineWidths.back();
    lineWidths.back() = letters[first - 1].character == ' ' ? letters[first - 1].x : start;  // without the space before the break
    lineWidths.push_back(whole - start);
    for (size_t i = first; i < letters.size(); ++i) {
        letters[i].x -= start;
        ++letters[i].line;
    }
}
