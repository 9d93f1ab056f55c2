#include "engine/drawing/SpriteBatch.h"

#include <cassert>

void SpriteBatch::Clear() {
    corners.clear();
    runs.clear();
    Camera(Rect::Unit);
}

void SpriteBatch::Camera(const Rect& visible, const Rect& screen) {
    this->visible = visible;
    this->screen = screen;
    clip.reset();
}

void SpriteBatch::Clip(std::optional<Rect> area) {
    clip = area;
}

void SpriteBatch::Start(const Texture& texture) {
    if (runs.empty() || runs.back().texture != &texture || runs.back().visible != visible || runs.back().screen != screen ||
        runs.back().clip != clip)
        runs.push_back({&texture, visible, screen, clip, corners.size() / 4, 0});
}

void SpriteBatch::Quads(const Texture& texture, std::span<const Corner> quads) {
    assert(quads.size() % 4 == 0);
    Start(texture);
    corners.insert(corners.end(), quads.begin(), quads.begin() + ptrdiff_t(quads.size() / 4 * 4));
    runs.back().count += quads.size() / 4;
}

// A triangle is a quad with its last corner repeated, so that everything stays in one buffer and in order.
void SpriteBatch::Triangles(const Texture& texture, std::span<const Corner> triangles) {
    assert(triangles.size() % 3 == 0);
    Start(texture);
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
        corners.insert(corners.end(), {triangles[i], triangles[i + 1], triangles[i + 2], triangles[i + 2]});
    runs.back().count += triangles.size() / 3;
}

void SpriteBatch::Quad(const Texture& texture, const Rect& area, const Rect& part, Colour colour) {
    const PackedColour packed = PackedColour::Premultiplied(colour);
    const Corner quad[] = {{{area.x, area.y}, {part.x, part.Top()}, packed},
                           {{area.x, area.Top()}, {part.x, part.y}, packed},
                           {{area.Right(), area.Top()}, {part.Right(), part.y}, packed},
                           {{area.Right(), area.y}, {part.Right(), part.Top()}, packed}};
    Quads(texture, quad);
}
