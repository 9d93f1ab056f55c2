#include "engine/sprites/TiledSprite.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(TiledSprite, BaseSprite, dimensions)

void TiledSprite::Paint(SpritePainter& to) {
    const Texture* texture = CurrentTexture();
    if (!texture || dimensions.x <= 0 || dimensions.y <= 0) return;
    const Vec2 tile = PictureSize();
    const Rect area = Area(), texels = TexelsOf(*Current());
    // Neighbours must get exactly the same number for the edge between them. Otherwise a row of pixels is left out or painted twice.
    const auto corner = [&](float x, float y) {
        return Vec2{area.x + area.width * x / dimensions.x, area.y + area.height * y / dimensions.y};
    };
    for (float y = 0; y < dimensions.y; y += tile.y)
        for (float x = 0; x < dimensions.x; x += tile.x) {
            const Vec2 size{std::min(tile.x, dimensions.x - x), std::min(tile.y, dimensions.y - y)};
            const Vec2 low = corner(x, y), high = corner(x + size.x, y + size.y);
            to.Quad(*texture, {low.x, low.y, high.x - low.x, high.y - low.y},
                    {texels.x, texels.y, texels.width * size.x / tile.x, texels.height * size.y / tile.y}, colour);
        }
}
