#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/drawing/SpriteBatch.h"

// Sorts sprites and texts into as few draw calls as possible. They alternate all over a page, and each change of texture costs a call, but
// their order only matters where they overlap.
class SpriteLayers {
public:
    void Begin(const Rect& visible);
    void Add(const Texture& texture, const SpriteBatch::Corner (&corners)[4]);  // a quad of the current sprite or text
    void Finish(const std::optional<Rect>& clip);  // the sprite or text is complete; it is visible only inside `clip`
    void Flush(SpriteBatch& batch);

private:
    // The fields of a grid over the screen that something touches: from row `bottom` to row `top`, with a bit for each column.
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
    std::vector<Layer> layers;  // never shrinks, to reuse the memory
    size_t used = 0;

    std::vector<SpriteBatch::Corner> thing;  // the current sprite or text, four corners a quad
    std::vector<const Texture*> textures;    // of its quads
};
