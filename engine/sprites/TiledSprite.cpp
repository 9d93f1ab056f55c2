#include "engine/sprites/TiledSprite.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(TiledSprite, BaseSprite, dimensions)

void TiledSprite::Paint(SpritePainter& to) {
    const Texture* texture = CurrentTexture();
    if (!texture || dimensions.x <= 0 || dimensions.y <= 0) return;
    const Vec2 tile = PictureSize();
    const Rect area = Area(), texels = TexelsOf(*Current());
    for (float y = 0; y < dimensions.y; y += tile.y)
        for (float x = 0; x < dimensions.x; x += tile.x) {
            const Vec2 size{std::min(tile.x, dimensions.x - x), std::min(tile.y, dimensions.y - y)};
            const Vec2 low{x / dimensions.x, y / dimensions.y}, share{size.x / dimensions.x, size.y / dimensions.y};
            to.Quad(*texture, {area.x + area.width * low.x, area.y + area.height * low.y, area.width * share.x, area.height * share.y},
                    {texels.x, texels.y, texels.width * size.x / tile.x, texels.height * size.y / tile.y}, colour);
        }
}
