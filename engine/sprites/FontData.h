#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/math/Rect.h"
#include "engine/objects/Shared.h"

class Texture;
struct FT_FaceRec_;

// A font. Scene data names it like any asset: `font=Drovane/Fonts/fntShare`. Its "*.font" file names a typeface, and may name a second one
// for characters that the first lacks.
class FontData {
public:
    // None if it is missing or damaged, which is logged. Texts then use the standard font.
    static Shared<FontData> Load(const std::string& name);

    // The font of all texts that name none: the edition's "Fonts/fntShare", unless another is set.
    static Shared<FontData> Standard();
    static void Standard(Shared<FontData> font);

    FontData(std::string name, std::string typeface, std::string fallbackName = {});  // `typeface`: its file as bytes; throws ContentError

    const std::string name;
    bool Has(char32_t character) const;

    // As fractions of the font's size.
    float Advance(char32_t character) const;  // from one character to the next
    float Ascent() const { return ascent; }
    float LineHeight() const { return lineHeight; }

    // A character, drawn at a size in pixels.
    struct Glyph {
        const Texture* texture = nullptr;  // null for spaces
        Rect area;                         // in pixels, from the point on the baseline where it begins
        Rect texels;                       // from its lower left corner to the upper right one
    };
    Glyph GlyphOf(char32_t character, int pixels, bool rim) const;  // rim: the wider shape that is drawn behind it

private:
    const FontData& Drawing(char32_t character) const;  // itself or its fallback
    Glyph Draw(char32_t character, int pixels, bool rim) const;

    std::string file;  // the typeface's bytes, which FreeType keeps reading
    std::unique_ptr<FT_FaceRec_, void (*)(FT_FaceRec_*)> face;
    float ascent = 0, lineHeight = 0;
    std::string fallbackName;
    mutable Shared<FontData> fallback;  // large, so it is loaded only when a character needs it

    mutable std::unordered_map<char32_t, float> advances;
    mutable std::unordered_map<uint64_t, Glyph> glyphs;
    mutable int generation = 0;  // GlyphSheets::generation when they were drawn
};
