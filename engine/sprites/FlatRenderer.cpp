#include "engine/sprites/FlatRenderer.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(FlatRenderer, ObjectRenderer, colour)

std::vector<FlatRenderer*> FlatRenderer::shown;

Box FlatRenderer::Bounds() {
    const Rect area = Area();
    const Pose world = object.World();
    Box box;
    for (Vec2 corner : {Vec2{area.x, area.y}, {area.Right(), area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}})
        box.Hold(world.Point({corner.x, corner.y, 0}));
    return box;
}

void FlatRenderer::WhenEnabled() {
    place = shown.size();
    shown.push_back(this);
}

void FlatRenderer::WhenDisabled() {
    shown[place] = shown.back();  // drawing sorts them again
    shown[place]->place = place;
    shown.pop_back();
}
