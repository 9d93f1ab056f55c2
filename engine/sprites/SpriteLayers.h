#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/drawing/SpriteBatch.h"

// Sorts what is drawn into as few draw calls as it can. Sprites and texts alternate all over a page, and each change of the
// texture costs a call; but the order only matters where things lie upon each other.
class SpriteLayers {
public:
    void Begin(const Rect& visible);
    void Add(const Texture& texture, const SpriteBatch::Corner (&corners)[4]);  // a piece of the present sprite or text
    void Finish(const std::optional<Rect>& clip);  // the sprite or text is complete; it is seen only inside `clip`
    void Flush(SpriteBatch& batch);

private:
    // Which fields of a grid over the screen something touches: from row `bottom` to row `top`, a bit for each column.
    static constexpr int Fields = 64;
    struct Span {
        int bottom, top;
        uint64_t columns;
    };
    struct Layer {
        const Texture* texture;
        std::optional<Rect> clip;
        std::array<uint64_t, Fields> touched;
        std::vector<SpriteBatch::Corner> corners;

        bool Touches(const Span& span) const;
    };

    Span SpanOf(size_t first, size_t last) const;
    Layer& LayerFor(const Texture* texture, const std::optional<Rect>& clip, const Span& span);

    Rect visible;
    std::vector<Layer> layers;  // kept for their memory
    size_t used = 0;

    std::vector<SpriteBatch::Corner> thing;  // the present sprite or text, four corners a quad
    std::vector<const Texture*> textures;    // of its quads
};
