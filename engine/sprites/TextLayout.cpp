#include "engine/sprites/TextLayout.h"

#include <charconv>
#include <optional>

#include "engine/base/Utf8.h"

static constexpr char32_t Joiner = 0x2060;  // invisible; TextMesh::Plain puts it into what looks like a colour code
static constexpr size_t LongestWord = 32;   // letters; what is longer is no word, and may be broken anywhere

// "^CRRGGBBAA" at the beginning of the text. Anything else is no code.
static std::optional<Colour> TakeColour(std::string_view& text) {
    constexpr size_t length = 10;
    if (!text.starts_with("^C") || text.size() < length) return {};
    unsigned bits = 0;
    const char* end = text.data() + length;
    const auto [stop, error] = std::from_chars(text.data() + 2, end, bits, 16);
    if (error != std::errc{} || stop != end) return {};
    text.remove_prefix(length);
    const auto channel = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    return Colour{channel(24), channel(16), channel(8), channel(0)};
}

static bool IsKatakana(char32_t sign) {
    return sign >= U'ァ' && sign <= U'ヾ' && sign != U'・';
}

// Chinese and Japanese have no blanks: a line may break beside any of their signs, but for what clings to its neighbour.
static bool MayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view
        opening = U"「『（【〈《“(",
        closing = U"。、，．！？：；・」』）】〉》”…〜～％ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ.,!?:;)%";
    const auto isIdeograph = [](char32_t sign) { return (sign >= 0x3000 && sign <= 0x9FFF) || (sign >= 0xFF00 && sign <= 0xFFEF); };
    return (isIdeograph(before) || isIdeograph(after)) && opening.find(before) == opening.npos && closing.find(after) == closing.npos;
}

TextLayout::TextLayout(std::string_view text, const FontData& font, const Settings& settings) {
    if (text.empty()) return;
    letters.reserve(text.size());
    lineWidths.push_back(0);
    Colour colour;
    size_t breakAt = 0;  // the last place where this line may break is before this letter; 0: there is none yet
    size_t word = 0;     // how many letters there are since the last blank, or the last signs between which a line may break
    while (!text.empty() && (settings.maxLength == 0 || letters.size() < static_cast<size_t>(settings.maxLength))) {
        // 1. What isn't drawn itself.
        if (settings.inlineStyling)
            if (const auto code = TakeColour(text)) {
                colour = *code;
                continue;
            }
        const char32_t character = TakeCharacter(text);
        if (character == Joiner || character == '\r') continue;
        if (character == '\n') {
            lineWidths.push_back(0);
            breakAt = word = 0;
            continue;
        }

        // 2. A letter goes to the end of its line, which breaks at the last place where it may when it becomes too long. Japanese
        // loanwords, written in katakana, only break when they must.
        word = character == ' ' ? 0 : word + 1;
        if (settings.wrapWidth > 0 && lineWidths.back() > 0) {
            const char32_t before = letters.back().character;
            const bool mayBreak = MayBreakBetween(before, character), isLoanword = IsKatakana(before) && IsKatakana(character);
            const bool mustBreak = breakAt == 0 && lineWidths.back() + font.Advance(character) > settings.wrapWidth;
            if (mayBreak && (!isLoanword || mustBreak)) {
                breakAt = letters.size();
                word = 1;
            } else if (word > LongestWord && mustBreak) {
                breakAt = letters.size();
            }
        }
        letters.push_back({character, colour, lineWidths.back(), static_cast<int>(lineWidths.size()) - 1});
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
    lineWidths.back() = letters[first - 1].character == ' ' ? letters[first - 1].x : start;  // without the blank before the break
    lineWidths.push_back(whole - start);
    for (size_t i = first; i < letters.size(); ++i) {
        letters[i].x -= start;
        ++letters[i].line;
    }
}
