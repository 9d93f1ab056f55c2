#pragma once

#include <string_view>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/sprites/FontData.h"

// The positions of a text's characters. All lengths are fractions of the font's size.
struct TextLayout {
    struct Letter {
        char32_t character;
        Colour colour;
        float x;  // from the beginning of its line
        int line;
    };
    std::vector<Letter> letters;
    std::vector<float> lineWidths;
    float width = 0;  // of the widest line

    struct Settings {
        bool inlineStyling = false;  // "^CRRGGBBAA" colours what follows
        float wrapWidth = 0;         // 0: only \n breaks a line
        int maxLength = 0;           // letters; 0: all
    };
    TextLayout(std::string_view text, const FontData& font, const Settings& settings);

private:
    void Break(size_t first);  // letters from this one on move to a new line
};
