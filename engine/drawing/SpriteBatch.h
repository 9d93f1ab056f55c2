#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/models/PackedColour.h"

class Texture;

// The flat things of one frame: sprites, glyphs, free triangles. They are drawn in the order in which they are added.
//
// Neighbours with the same texture, camera and clip rectangle become one draw call; SpriteLayers makes them neighbours. Textures must live
// until the batch is drawn.
class SpriteBatch {
public:
    struct Corner {
        Vec2 position;        // in units of the camera
        Vec2 texel;           // 0..1, (0, 0) is the picture's upper left corner
        PackedColour colour;  // premultiplied, see PackedColour
    };

    void Clear();

    // Sets the camera for everything that follows: `visible`, in its units, fills the part `screen` (0..1) of the screen. Each camera draws
    // over those before it. This also ends clipping.
    void Camera(const Rect& visible, const Rect& screen = Rect::Unit);

    // Limits everything that follows to `area`, in units of the camera; none ends clipping.
    void Clip(std::optional<Rect> area);

    void Quads(const Texture& texture, std::span<const Corner> corners);  // four for each quad, in order around it

    // What the renderer draws: the corners from first * 4 up to (first + count) * 4.
    struct Run {
        const Texture* texture;
        Rect visible, screen;
        std::optional<Rect> clip;
        size_t first, count;
    };
    const std::vector<Run>& Runs() const { return runs; }
    const std::vector<Corner>& Corners() const { return corners; }

    // Spare: nothing calls these.
    void Triangles(const Texture& texture, std::span<const Corner> corners);               // three for each triangle
    void Quad(const Texture& texture, const Rect& area, const Rect& part, Colour colour);  // `part` as in Corner::texel

private:
    void Start(const Texture& texture);

    std::vector<Corner> corners;
    std::vector<Run> runs;
    Rect visible = Rect::Unit, screen = Rect::Unit;
    std::optional<Rect> clip;
};
