#pragma once

#include <memory>
#include <string>

#include "engine/math/Rect.h"
#include "engine/objects/Shared.h"

class GlyphSheet;
class Texture;
struct FT_FaceRec_;

// A font. In scene data it is named by its path in the resources: `font=Drovane/Fonts/fntShare`.
class FontData {
public:
    static Shared<FontData> Load(const std::string& name);  // a missing or damaged one is logged; the standard font stands in
    static Shared<FontData> Standard();

    FontData(std::string name, std::string file);  // throws ContentError
    ~FontData();

    const std::string name;
    bool Has(char16_t character) const;

    // In shares of the font's size.
    float Advance(char32_t character) const;  // from one character to the next
    float Ascent() const { return ascent; }
    float Descent() const { return descent; }  // below the line, positive
    float LineHeight() const { return lineHeight; }

    // A character as drawn at a size in pixels. `area` is in pixels from the point on the line where it begins.
    struct Glyph {
        const Texture* texture = nullptr;  // none for blanks
        Rect area, texels;
    };
    const Glyph& GlyphOf(char32_t character, int pixels, bool edge) const;  // edge: the dark shape that lies behind it

private:
    std::string file;  // FreeType reads from it
    std::unique_ptr<FT_FaceRec_, void (*)(FT_FaceRec_*)> face;
    float ascent = 0, descent = 0, lineHeight = 0;
};
