#pragma once

#include "engine/math/Pose.h"
#include "engine/sprites/FontData.h"
#include "engine/sprites/SpriteLayers.h"

// Adds the quads of one sprite or text after the other to the layers. Upright ones are aligned to whole pixels.
class SpritePainter {
public:
    SpritePainter(SpriteLayers& layers, const Rect& visible, Vec2 pixelsPerUnit)
        : layers(layers), visible(visible), pixelsPerUnit(pixelsPerUnit) {}

    void Enter(const Pose& object, float itsAlpha);  // everything that follows is in this object's coordinates

    // `texels` runs from the area's lower left corner to its upper right one, so its height is negative.
    void Quad(const Texture& texture, const Rect& area, const Rect& texels, Colour colour) const;

    struct Point {
        Vec2 at;
        Colour colour;
    };
    void Gradient(const Point (&points)[4]) const;  // the corners of a quad without a picture, in order

    Vec2 PixelSize() const;  // how many pixels a unit of the object covers

    // `pen`: where the letter begins on its baseline. `stretch`: how much larger than its picture it is drawn.
    void Letter(const FontData::Glyph& glyph, Vec2 pen, float stretch, Colour colour) const;

private:
    void Add(const Texture& texture, Vec2 corner, Vec2 right, Vec2 up, const Rect& texels, Colour colour) const;
    Vec2 Whole(Vec2 world) const;  // the nearest corner of a pixel
    Vec2 World(Vec2 point) const { return origin + right * point.x + up * point.y; }

    SpriteLayers& layers;
    const Rect visible;
    const Vec2 pixelsPerUnit;

    Vec2 origin, right, up;  // of the object's coordinates
    bool upright = true;
    float alpha = 1;
};
