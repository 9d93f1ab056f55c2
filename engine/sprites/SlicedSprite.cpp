#include "engine/sprites/SlicedSprite.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(SlicedSprite, BaseSprite, dimensions, keepsBorders, plain)

namespace {
// Where the three pieces along one axis begin and end, in the sprite and in the picture, as fractions of the whole. `low` and `high` are
// the widths of the borders.
struct Cuts {
    float sprite[4], picture[4];

    Cuts(float low, float high, float pictureSize, float size) {
        // If the sprite is too small for its borders, they shrink to fit.
        const float squeeze = low + high > size ? size / (low + high) : 1;
        const float atLow = size > 0 ? low * squeeze / size : 0, atHigh = size > 0 ? 1 - high * squeeze / size : 1;
        const float inSprite[] = {0, atLow, atHigh, 1}, inPicture[] = {0, low / pictureSize, 1 - high / pictureSize, 1};
        std::ranges::copy(inSprite, sprite);
        std::ranges::copy(inPicture, picture);
    }
};

Rect Between(const Rect& whole, const float* x, const float* y) {
    return {whole.x + whole.width * x[0], whole.y + whole.height * y[0], whole.width * (x[1] - x[0]), whole.height * (y[1] - y[0])};
}
}

void SlicedSprite::Paint(SpritePainter& to) {
    const Texture* texture = CurrentTexture();
    if (!texture || dimensions.x <= 0 || dimensions.y <= 0) return;
    const auto& whole = *Current();
    const Rect area = Area(), texels = TexelsOf(whole);
    if (plain) return to.Quad(Texture::White(), area, texels, colour);
    if (!keepsBorders) return to.Quad(*texture, area, texels, colour);
    const Cuts x(whole.left, whole.right, whole.size.x, dimensions.x), y(whole.bottom, whole.top, whole.size.y, dimensions.y);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            to.Quad(*texture, Between(area, x.sprite + column, y.sprite + row), Between(texels, x.picture + column, y.picture + row),
                    colour);
}
