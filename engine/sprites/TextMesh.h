#pragma once

#include <string>

#include "engine/objects/Observed.h"
#include "engine/sprites/Anchor.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/sprites/FontData.h"

struct TextLayout;

ENUM(TextAlignment, OfAnchor, Left, Center, Right)

// A text. Its bounds are always up to date.
class TextMesh : public FlatRenderer {
public:
    Observed<std::string> text;        // UTF-8; \n begins a new line
    Observed<Shared<FontData>> font;   // none: the standard one
    Observed<Vec3> scale = Vec3::One;  // in addition to its object's own
    float size = 34;                   // of the font, in units
    ::Anchor anchor = Anchor::MiddleCenter;
    TextAlignment alignment = TextAlignment::OfAnchor;  // of lines to each other
    float wrapWidth = 0;                                // longer lines are broken; 0: they aren't
    // Width and height of the place for the text. If it fills more than 90 % of the width, it is drawn smaller, down to a size that can
    // still be read. Its height isn't checked. 0: it is never drawn smaller.
    Vec2 room;
    float lineSpacing = 0;   // added between lines
    int maxLength = 0;       // characters that are drawn; 0: all
    Colour rim{0, 0, 0, 0};  // around the letters, to keep them readable over the scene

    // If on, "^C" and eight hex digits, RRGGBBAA, colour what follows. Anything else after "^C" is plain text.
    bool inlineStyling = false;
    static std::string Plain(std::string text);  // a player's text, changed so that it can't colour anything in such a label

    // What a text would cover in this label, in object coordinates; also while the label is hidden.
    Rect EstimatedBounds(const std::string& ofText);
    Shared<FontData> Font() const;

    Rect Area() override { return EstimatedBounds(text); }
    void Paint(SpritePainter& to) override;

private:
    TextLayout LayOut(const std::string& text, const FontData& font) const;
    Rect AreaOf(const TextLayout& layout, const FontData& font) const;
    float LineStep(const FontData& font) const;
    Vec2 Unit(const TextLayout& layout) const;  // the font's size at which the text is drawn
};
