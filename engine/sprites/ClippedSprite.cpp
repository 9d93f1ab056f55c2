#include "engine/sprites/ClippedSprite.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(ClippedSprite, BaseSprite, clip)

static Rect PartOf(const Rect& whole, const Rect& share) {
    return {whole.x + whole.width * share.x, whole.y + whole.height * share.y, whole.width * share.width, whole.height * share.height};
}

Rect ClippedSprite::Area() {
    return PartOf(BaseSprite::Area(), clip);
}

void ClippedSprite::Paint(SpritePainter& to) {
    if (const Texture* texture = CurrentTexture()) to.Quad(*texture, Area(), PartOf(TexelsOf(*Current()), clip), colour);
}
