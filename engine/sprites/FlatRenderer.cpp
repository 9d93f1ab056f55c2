#include "engine/sprites/FlatRenderer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ShownInterface.h"

SCENE_CLASS(FlatRenderer, ObjectRenderer, colour)

Box FlatRenderer::Bounds() {
    const Rect area = Area();
    const Pose world = object.World();
    Box box;
    for (Vec2 corner : {Vec2{area.x, area.y}, {area.Right(), area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}})
        box.Hold(world.Point({corner.x, corner.y, 0}));
    return box;
}

void FlatRenderer::WhenEnabled() {
    place = ShownInterface::renderers.size();
    ShownInterface::renderers.push_back(this);
}

void FlatRenderer::WhenDisabled() {
    auto& all = ShownInterface::renderers;
    all[place] = all.back();  // the order is made anew when they are drawn
    all[place]->place = place;
    all.pop_back();
}
