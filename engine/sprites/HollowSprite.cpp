/*
 * Draws the picture in 24 horizontal bands that leave out an oval, cutting the sprite's area and
 * the texture's rectangle at the same shares so that both stay aligned.
 */
#include "engine/sprites/HollowSprite.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(HollowSprite, BaseSprite, dimensions, hole)

static Rect Between(const Rect& whole, Vec2 fromShare, Vec2 toShare) {
    const Vec2 from = whole.Point(fromShare), to = whole.Point(toShare);
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

// In bands, each of which has a piece left of the oval and one right of it.
void HollowSprite::Paint(SpritePainter& to) {
    const Texture* texture = CurrentTexture();
    if (!texture) return;
    constexpr int bands = 24;
    const Rect area = Area(), texels = TexelsOf(*Current());
    for (int band = 0; band < bands; ++band) {
        const float low = float(band) / bands, high = float(band + 1) / bands;
        const float outer = std::max(0.5f - low, high - 0.5f);
        // `outer` is the band's edge farther from the centre, where the oval is narrower, so
        // nothing outside the oval is left out. With hole 0.8, band 12 gives outer 0.042 and clear
        // 0.398; band 0 gives clear 0, and its two pieces meet.
        const float clear = std::sqrt(std::max(hole * hole / 4 - outer * outer, 0.f));
        for (const auto& [left, right] : {std::pair(0.f, 0.5f - clear), std::pair(0.5f + clear, 1.f)})
            to.Quad(*texture, Between(area, {left, low}, {right, high}), Between(texels, {left, low}, {right, high}), colour);
    }
}
