#include "engine/sprites/GlyphSheets.h"

#include <algorithm>
#include <cassert>
#include <memory>
#include <utility>
#include <vector>

#include "engine/drawing/ScreenArea.h"

int GlyphSheets::generation = 0;

namespace {
constexpr int gap = 1;      // pixels between letters, so that none shows at its neighbour's edge
constexpr size_t most = 4;  // sheets; with more of them, all are emptied

std::vector<std::unique_ptr<Texture>> sheets;
int rowX = 0, rowY = 0, rowHeight = 0;  // where the next letter goes on the last sheet, which is filled in rows; in pixels
Vec2 screen;                            // its size in the last frame

void Begin() {
    sheets.push_back(std::make_unique<Texture>("letters", Image(GlyphSheets::Side, GlyphSheets::Side)));
    rowX = rowY = rowHeight = 0;
}
}

GlyphSheets::Place GlyphSheets::Take(int width, int height) {
    assert(width > 0 && height > 0);
    width += gap;
    height += gap;
    if (width > Side || height > Side) return {};
    if (sheets.empty()) Begin();
    if (rowX + width > Side) {
        rowY += rowHeight;
        rowX = rowHeight = 0;
    }
    if (rowY + height > Side) Begin();
    const Place place{sheets.back().get(), rowX, rowY};
    rowX += width;
    rowHeight = std::max(rowHeight, height);
    return place;
}

void GlyphSheets::BeginFrame() {
    const Vec2 before = std::exchange(screen, ScreenArea::Size());
    if (screen == before && sheets.size() <= most) return;
    sheets.clear();
    ++generation;
}
