#include "game/world/decoration/WKOffsetAnimation.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/math/Maths.h"
#include "engine/objects/Now.h"

SCENE_CLASS(WKOffsetAnimation, Component, offsetSpeed, renderer, textureName, materialId)

void WKOffsetAnimation::BeforeFirstFrame() {
    if (!renderer) renderer = object.GetFirstBelow<SceneRenderer>();
}

void WKOffsetAnimation::EachFrame() {
    const auto& material = renderer->OwnMaterials().at(materialId);
    const Vec2 offset = material->TextureOffset(textureName) + offsetSpeed * Now::frameTime;
    material->TextureOffset(textureName, {Repeat(offset.x, 1), Repeat(offset.y, 1)});  // the texture repeats, so whole sizes can be dropped
}
