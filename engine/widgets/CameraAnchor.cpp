#include "engine/widgets/CameraAnchor.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(CameraAnchor, Component, anchor, offset, keepSize, camera)

void CameraAnchor::Place() {
    if (!camera) return;
    const Rect seen = camera->ScreenExtents();
    const float scale = keepSize ? seen.height / InterfaceCamera::NativeSize.y : 1;
    if (keepSize) object.pose.scale = {scale, scale, 1};
    const Vec2 place = seen.Point(ShareOf(anchor)) + offset * scale;
    object.Position({place.x, place.y, object.Position().z});
}
