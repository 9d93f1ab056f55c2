#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/math/Rect.h"
#include "engine/objects/Shared.h"

class Texture;
struct FT_FaceRec_;

// A font. In scene data it is named like every asset: `font=Drovane/Fonts/fntShare`. Its file "*.font" names a typeface, and may
// name a second one for the letters that the first lacks.
class FontData {
public:
    // None when it is missing or damaged, which is logged. Texts then use the standard font.
    static Shared<FontData> Load(const std::string& name);

    // Of all texts that name none: the edition's "Fonts/fntShare", unless another is set.
    static Shared<FontData> Standard();
    static void Standard(Shared<FontData> font);

    FontData(std::string name, std::string typeface, std::string fallbackName = {});  // `typeface`: a file's bytes; throws ContentError

    const std::string name;
    bool Has(char32_t character) const;

    // In shares of the font's size.
    float Advance(char32_t character) const;  // from one character to the next
    float Ascent() const { return ascent; }
    float LineHeight() const { return lineHeight; }

    // A character as it is drawn at a size in pixels.
    struct Glyph {
        const Texture* texture = nullptr;  // none for blanks
        Rect area;                         // in pixels, from the point on the line where it begins
        Rect texels;                       // from its lower left corner to the upper right one
    };
    Glyph GlyphOf(char32_t character, int pixels, bool rim) const;  // rim: the wider shape that lies behind it

private:
    const FontData& Drawing(char32_t character) const;  // itself or its fallback
    Glyph Draw(char32_t character, int pixels, bool rim) const;

    std::string file;  // the typeface's bytes; FreeType reads them all the time
    std::unique_ptr<FT_FaceRec_, void (*)(FT_FaceRec_*)> face;
    float ascent = 0, lineHeight = 0;
    std::string fallbackName;
    mutable Shared<FontData> fallback;  // large, and read only when a letter asks for it

    mutable std::unordered_map<char32_t, float> advances;
    mutable std::unordered_map<uint64_t, Glyph> glyphs;
    mutable int generation = 0;  // GlyphSheets::generation when they were drawn
};
