#include "game/spare/Centerer.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"

SCENE_CLASS(Centerer, Component, renderers, AlignObjects)

Vec3 Centerer::CalcCenter() {
    Box group;
    for (const auto& renderer : renderers) group.Hold(renderer->Bounds());
    return group.Empty() ? Vec3() : Vec3{group.Centre().x, group.Centre().y, object.Position().z};
}

void Centerer::AlignObjects() {
    const Vec3 move = object.Position() - CalcCenter();
    for (const auto& renderer : renderers) renderer->object.Position(renderer->object.Position() + move);
}
