#include "engine/sprites/TextMesh.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpritePainter.h"
#include "engine/sprites/TextLayout.h"

SCENE_CLASS(TextMesh, FlatRenderer, text, font, scale, size, anchor, alignment, wrapWidth, room, lineSpacing, maxLength, rim, inlineStyling)

static constexpr float leastSize = 21;       // units: 14 pixels on a screen of 720 lines, which is still readable
static constexpr float largestPixels = 200;  // larger letters are stretched, so that a few of them don't fill the sheets

std::string TextMesh::Plain(std::string text) {
    // An invisible character after the "^" breaks up the code.
    for (size_t at = text.find("^C"); at != std::string::npos; at = text.find("^C", at + 1)) text.insert(at + 1, "\u2060");
    return text;
}

Shared<FontData> TextMesh::Font() const {
    return *font ? *font : FontData::Standard();
}

TextLayout TextMesh::LayOut(const std::string& text, const FontData& font) const {
    const float unit = size * std::abs(scale->x);
    return TextLayout(text, font, {inlineStyling, unit > 0 ? wrapWidth / unit : 0, maxLength});
}

float TextMesh::LineStep(const FontData& font) const {
    return font.LineHeight() + (size > 0 ? lineSpacing / size : 0);
}

Vec2 TextMesh::Unit(const TextLayout& layout) const {
    const float width = layout.width * size * std::abs(scale->x), most = room.x * 0.9f;
    const float fitting = most > 0 && width > most ? std::min(1.f, std::max(most / width, leastSize / size)) : 1;
    return {size * scale->x * fitting, size * scale->y * fitting};
}

Rect TextMesh::AreaOf(const TextLayout& layout, const FontData& font) const {
    if (layout.lineWidths.empty()) return {};
    const Vec2 unit = Unit(layout);
    const float height = float(layout.lineWidths.size() - 1) * LineStep(font) + font.LineHeight();
    return AreaAround(ShareOf(anchor), Vec2{layout.width, height} * unit);
}

Rect TextMesh::EstimatedBounds(const std::string& ofText) {
    const auto face = Font();
    return face ? AreaOf(LayOut(ofText, *face), *face) : Rect{};
}

void TextMesh::Paint(SpritePainter& to) {
    const auto face = Font();
    if (!face || text->empty()) return;
    const TextLayout layout = LayOut(text, *face);
    const Rect area = AreaOf(layout, *face);

    // 1. The letters' size on the screen.
    const Vec2 unit = Unit(layout);
    const float wanted = std::abs(unit.y) * to.PixelSize().y;
    const int pixels = int(std::lround(std::min(wanted, largestPixels)));
    if (pixels < 1) return;
    const float stretch = wanted > largestPixels ? wanted / largestPixels : 1;

    // 2. All rims first, because they lie behind the letters.
    // The part of a line's free room that lies before it: none for Left, half for Center, all for Right.
    const float lineShare = alignment == TextAlignment::OfAnchor ? ShareOf(anchor).x : float(int(alignment) - 1) / 2;
    for (const bool behind : {true, false}) {
        if (behind && rim.a == 0) continue;
        for (const auto& letter : layout.letters) {
            const float indent = (layout.width - layout.lineWidths[letter.line]) * lineShare;
            const Vec2 pen{area.x + (indent + letter.x) * unit.x,
                           area.Top() - (face->Ascent() + float(letter.line) * LineStep(*face)) * unit.y};
            const Colour ofLetter = behind ? rim.WithAlpha(rim.a * colour.a * letter.colour.a) : colour * letter.colour;
            to.Letter(face->GlyphOf(letter.character, pixels, behind), pen, stretch, ofLetter);
        }
    }
}
