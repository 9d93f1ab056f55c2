#pragma once

#include "engine/sprites/FlatRenderer.h"

namespace Sprite2dBaseSpriteExtensions {
inline void SetAlpha(const Ref<FlatRenderer>& spriteOrText, float alpha) {
    spriteOrText->colour.a = alpha;
}
}
