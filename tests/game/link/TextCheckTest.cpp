#include "game/link/texts/TextCheck.h"

#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/sprites/TextLayout.h"

namespace {
struct ShippedFont : testing::Test {
    ShippedFont() { Resources::Open(PACKED_CONTENT "/resources"); }
};

TEST_F(ShippedFont, TheCheckNamesEachKindOfMistakeInALanguage) {
    Log::MayTell({"Korean.txt"});
    const Log::Record log;
    CheckLanguage("Korean.txt", {{"fine", "%%1 전투 %%0 Việt 戦闘 Ёж"}, {"places", "%%0"}, {"letters", "ไทย"}, {"extra", "x"}},
                  {{"fine", "%%0 of %%1"}, {"places", "%%0 %%1"}, {"letters", "x"}, {"missing", "x"}}, *FontData::Standard());
    std::set<std::string> lines;
    for (const auto& line : log.Lines()) lines.insert(line.text);
    EXPECT_EQ(lines, (std::set<std::string>{"Korean.txt lacks the key missing", "Korean.txt has the key extra, which English hasn't",
                                            "Korean.txt: places has other places for parameters than in English",
                                            "Korean.txt: the font lacks 'ไทย' of letters"}));
}

TEST_F(ShippedFont, JapaneseBreaksWithoutBlanksButNotAnywhere) {
    const struct {
        const char *text, *lines, *why;  // `lines` has the number of each letter's line
    } cases[] = {
        {"戦車で戦う。敵を倒せ", "0000111112", "no line begins with a full stop"},
        {"敵にはミサイルだ", "00011111", "a word in katakana stays whole"},
        {"スーパーウエポン", "00000111", "unless no line holds it"},
    };
    for (const auto& [text, expected, why] : cases) {
        constexpr float width = 5.2f;  // five letters and a little
        const TextLayout layout(text, *FontData::Standard(), {.wrapWidth = width});
        std::string lines;
        for (const auto& letter : layout.letters) lines += char('0' + letter.line);
        EXPECT_EQ(lines, expected) << why;
        EXPECT_LE(layout.width, width) << why;
    }
}
}
