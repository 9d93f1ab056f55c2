#pragma once

#include <cstddef>
#include <span>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/models/PackedColour.h"

class Texture;
struct View;

// Smoke, fire, trails and lines of one frame: flat pieces that face the camera and hide nothing.
class ParticleBatch {
public:
    struct Particle {
        Vec3 position;
        float size = 1;          // width in metres
        float turn = 0;          // degrees
        Rect part = Rect::Unit;  // of the texture
        PackedColour colour;     // premultiplied; an alpha of 0 only adds light, so smoke and fire can be drawn in one order
        Vec2 oval;            // the picture is transparent outside this oval, given as shares of its width and height; zero: it is square
        bool shines = false;  // glows by itself, so it has no dark side
    };
    struct StripPoint {
        Vec3 position;
        float width = 0.1f;
        PackedColour colour;
    };

    void Clear();
    void Add(const Texture& texture, const Particle& particle);
    void Strip(const Texture& texture, std::span<const StripPoint> points, const Rect& part = Rect::Unit);  // the texture runs along it

    struct Corner {
        Vec3 position;
        Vec2 texel;  // position in the texture, 0..1
        PackedColour colour;
    };
    struct Run {
        const Texture* texture;
        size_t first, count;  // quads
    };
    // For the renderer: everything, turned to this camera, from far to near.
    void Sort(const View& view, std::vector<Corner>& corners, std::vector<Run>& runs) const;

private:
    struct Single {
        const Texture* texture;
        Particle particle;
    };
    struct Piece {  // of a strip
        const Texture* texture;
        StripPoint ends[2];
        Vec3 along[2];  // direction of the strip at either end
        Rect part;
    };
    std::vector<Single> particles;
    std::vector<Piece> pieces;
};
