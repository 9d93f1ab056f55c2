#include "engine/sprites/CameraAnchor.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CameraAnchor, Component, anchor, offset, camera)

void CameraAnchor::Place() {
    if (!camera) return;
    const Vec2 place = camera->ScreenExtents().Point(ShareOf(anchor)) + offset;
    object.Position({place.x, place.y, object.Position().z});
}
