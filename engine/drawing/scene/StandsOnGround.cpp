#include "engine/drawing/scene/StandsOnGround.h"

#include "engine/data/SceneClass.h"
#include "engine/models/Ground.h"
#include "engine/objects/SceneObject.h"

SCENE_CLASS(StandsOnGround, Component, ground)

void StandsOnGround::WhenWoken() {
    if (!ground) return;
    heights = std::make_unique<GroundHeights>(*ground);
    for (auto& child : object.Children()) child->pose.position.y += heights->At({child->pose.position.x, child->pose.position.z});
}

float StandsOnGround::HeightAt(Vec3 point) const {
    const Pose frame = object.World();
    Vec3 local = frame.PointInside(point);
    local.y = heights ? heights->At({local.x, local.z}) : 0;
    return frame.Point(local).y;
}

bool StandsOnGround::IsRoad(Vec3 point, float margin) const {
    const Vec3 local = object.World().PointInside(point);
    // The mesh remembers the ground that it was made from, which knows its roads.
    return ground && ground->ground && ground->ground->RoadAt({local.x, local.z}, margin);
}
