#include "engine/sprites/FontData.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <cassert>
#include <cmath>
#include <map>
#include <sstream>
#include <string_view>

#include "engine/content/Assets.h"
#include "engine/content/ContentError.h"
#include "engine/content/Resources.h"
#include "engine/device/Log.h"
#include "engine/sprites/GlyphSheets.h"

static const std::string type = "font";
static Shared<FontData> standard;

// Never closed, because fonts may exist until the program's very end.
static FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw std::runtime_error("FreeType doesn't start");
        return made;
    }();
    return library;
}

// Fonts with the same typefaces share one object, and with it their drawn characters. A failure is logged only once.
static Shared<FontData> OfTypefaces(const std::string& first, const std::string& second) {
    static std::map<std::pair<std::string, std::string>, Shared<FontData>> loaded;
    const auto [known, fresh] = loaded.try_emplace({first, second});
    if (!fresh) return known->second;
    try {
        auto found = Assets::Read(first, "ttf");
        if (!found) throw ContentError("There is no typeface '" + first + "'");
        known->second = Shared<FontData>::Make(first, std::move(found->bytes), second);
    } catch (const ContentError& error) {
        Log::Error(error.what());
    }
    return known->second;
}

Shared<FontData> FontData::Load(const std::string& name) {
    static std::map<std::string, Shared<FontData>> loaded;
    const auto [known, fresh] = loaded.try_emplace(name);
    if (!fresh) return known->second;
    try {
        const auto found = Assets::Read(name, type);
        if (!found) throw ContentError("There is no font '" + name + "'");
        std::string first, second;
        std::istringstream(found->bytes) >> first >> second;
        known->second = OfTypefaces(first, second);
    } catch (const ContentError& error) {
        Log::Error(error.what());
    }
    return known->second;
}

Shared<FontData> FontData::Standard() {
    if (standard) return standard;
    for (const std::string& path : Resources::Paths("", type))
        if (path.ends_with("/Fonts/fntShare")) standard = Load(path);
    return standard;
}

void FontData::Standard(Shared<FontData> font) {
    standard = std::move(font);
}

// Condensed letters are narrow, so they are drawn larger than the font's size.
static float Enlargement(FT_Face face) {
    return face->family_name && std::string_view(face->family_name).find("Condensed") != std::string_view::npos ? 1.1f : 1;
}

FontData::FontData(std::string name, std::string typeface, std::string fallbackName)
    : name(std::move(name)),
      file(std::move(typeface)),
      face(nullptr, [](FT_Face one) { FT_Done_Face(one); }),
      fallbackName(std::move(fallbackName)) {
    FT_Face opened = nullptr;
    const auto* bytes = reinterpret_cast<const FT_Byte*>(file.data());
    if (FT_New_Memory_Face(Library(), bytes, static_cast<FT_Long>(file.size()), 0, &opened))
        throw ContentError("Font '" + this->name + "' is damaged");
    face.reset(opened);
    if (!FT_IS_SCALABLE(opened)) throw ContentError("Font '" + this->name + "' can't change its size");
    const auto units = float(opened->units_per_EM);
    lineHeight = float(opened->ascender - opened->descender) / units;

    // Enlarged letters stay vertically centred on their line.
    ascent = lineHeight / 2 + Enlargement(opened) * (float(opened->ascender) / units - lineHeight / 2);
}

const FontData& FontData::Drawing(char32_t character) const {
    if (fallbackName.empty() || FT_Get_Char_Index(face.get(), character) != 0) return *this;
    if (!fallback) fallback = OfTypefaces(fallbackName, "");
    return fallback ? *fallback : *this;
}

bool FontData::Has(char32_t character) const {
    return FT_Get_Char_Index(Drawing(character).face.get(), character) != 0;
}

float FontData::Advance(char32_t character) const {
    const auto [known, fresh] = advances.try_emplace(character, 0.f);
    if (!fresh) return known->second;
    const FT_Face from = Drawing(character).face.get();
    if (!FT_Load_Char(from, character, FT_LOAD_NO_SCALE))
        known->second = Enlargement(from) * float(from->glyph->metrics.horiAdvance) / float(from->units_per_EM);
    return known->second;
}

FontData::Glyph FontData::GlyphOf(char32_t character, int pixels, bool rim) const {
    assert(pixels > 0);
    if (generation != GlyphSheets::generation) {  // the sheets were emptied since these were drawn
        glyphs.clear();
        generation = GlyphSheets::generation;
    }
    const uint64_t key = uint64_t{character} << 32 | uint64_t(pixels) << 1 | uint64_t{rim};
    const auto [known, fresh] = glyphs.try_emplace(key);
    if (fresh) known->second = Draw(character, pixels, rim);
    return known->second;
}

FontData::Glyph FontData::Draw(char32_t character, int pixels, bool rim) const {
    constexpr int unitsOfPixel = 64;  // FreeType's

    // 1. Load the shape. For a character that it lacks, the font gives an empty box.
    const FT_Face from = Drawing(character).face.get();
    FT_Set_Pixel_Sizes(from, 0, static_cast<FT_UInt>(std::lround(Enlargement(from) * float(pixels))));
    if (FT_Load_Char(from, character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return {};
    const bool isTooThin = face->style_flags & ~from->style_flags & FT_STYLE_FLAG_BOLD;  // a fallback's letter among bold ones
    if (isTooThin) FT_Outline_Embolden(&from->glyph->outline, pixels * unitsOfPixel / 32);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(from->glyph, &glyph)) return {};

    // 2. For a rim, grow the shape on all sides by a pixel, or by a little more for large letters.
    if (rim) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, std::max(unitsOfPixel, pixels * unitsOfPixel / 16), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, /*inside=*/false, /*destroy=*/true);
        FT_Stroker_Done(stroker);
    }

    // 3. Turn it into white pixels whose alpha is the part that it covers.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, /*destroy=*/true)) {
        FT_Done_Glyph(glyph);
        return {};
    }
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const int width = int(drawn->bitmap.width), height = int(drawn->bitmap.rows);
    Image image(width, height);
    std::ranges::fill(image.pixels, uint8_t{255});
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) image.At(x, y)[3] = drawn->bitmap.buffer[y * drawn->bitmap.pitch + x];
    const Vec2 corner{float(drawn->left), float(drawn->top - height)};
    FT_Done_Glyph(glyph);

    // 4. Copy them onto a sheet.
    const GlyphSheets::Place place = width > 0 && height > 0 ? GlyphSheets::Take(width, height) : GlyphSheets::Place{};
    if (!place.texture) return {};
    place.texture->Write(place.x, place.y, image);
    constexpr float side = GlyphSheets::Side;
    const auto w = float(width), h = float(height);
    return {place.texture, {corner.x, corner.y, w, h}, {float(place.x) / side, (float(place.y) + h) / side, w / side, -h / side}};
}
