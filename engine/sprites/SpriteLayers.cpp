/*
 * Gathers the quads of one sprite or text with Add; Finish then moves them to layers of one
 * texture and clip each, noting which fields of a 64 by 64 grid they touch. Begin must come first,
 * as the grid lies over its rectangle, and Flush hands over the layers from the bottom up.
 * Textures are kept as pointers, so they must live until then.
 */
#include "engine/sprites/SpriteLayers.h"

#include <algorithm>

void SpriteLayers::Begin(const Rect& nowVisible) {
    visible = nowVisible;
    used = 0;
}

void SpriteLayers::Add(const Texture& texture, const SpriteBatch::Corner (&corners)[4]) {
    thing.insert(thing.end(), std::begin(corners), std::end(corners));
    textures.push_back(&texture);
}

void SpriteLayers::Finish(const std::optional<Rect>& clip) {
    // Usually everything has the same texture, but a long text may use two sheets of letters.
    for (size_t first = 0, last; first < textures.size(); first = last) {
        for (last = first + 1; last < textures.size() && textures[last] == textures[first];) ++last;
        const Span span = SpanOf(first * 4, last * 4);
        Layer& layer = LayerFor(textures[first], clip, span);
        for (int row = span.bottom; row <= span.top; ++row) layer.touched[row] |= span.columns;
        layer.corners.insert(layer.corners.end(), thing.begin() + ptrdiff_t(first * 4), thing.begin() + ptrdiff_t(last * 4));
    }
    thing.clear();
    textures.clear();
}

SpriteLayers::Span SpriteLayers::SpanOf(size_t first, size_t last) const {
    Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    for (size_t i = first; i < last; ++i) {
        const Vec2 p = thing[i].position;
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    // Places outside the visible part count as its edge fields, and 0.999 keeps the last index at
    // 63.
    const auto field = [](float share) { return int(std::clamp(share, 0.f, 0.999f) * Fields); };
    const Vec2 from = visible.ShareOf(low), to = visible.ShareOf(high);
    const int left = field(from.x), right = field(to.x);
    // Sets the bits from `left` to `right`: for 2 and 4, the shift by 61 leaves 7, which moves up
    // by 2 to 11100 in binary.
    return {field(from.y), field(to.y), ~uint64_t{0} >> (Fields - 1 - (right - left)) << left};
}

bool SpriteLayers::Layer::Touches(const Span& span) const {
    for (int row = span.bottom; row <= span.top; ++row)
        if (touched[row] & span.columns) return true;
    return false;
}

SpriteLayers::Layer& SpriteLayers::LayerFor(const Texture* texture, const std::optional<Rect>& clip, const Span& span) {
    // The topmost layer with this texture and clip, unless a layer above it touches the same place and would now cover this.
    for (size_t i = used; i-- > 0;) {
        // A match is taken even if it touches the same place itself, since the new corners are
        // appended after its earlier ones.
        if (layers[i].texture == texture && layers[i].clip == clip) return layers[i];
        if (layers[i].Touches(span)) break;
    }
    if (used == layers.size()) layers.emplace_back();
    Layer& fresh = layers[used++];
    fresh.texture = texture;
    fresh.clip = clip;
    fresh.touched = {};
    fresh.corners.clear();
    return fresh;
}

void SpriteLayers::Flush(SpriteBatch& batch) {
    for (size_t i = 0; i < used; ++i) {
        batch.Clip(layers[i].clip);
        batch.Quads(*layers[i].texture, layers[i].corners);
    }
    batch.Clip({});
}
