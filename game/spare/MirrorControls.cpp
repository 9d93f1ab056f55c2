#include "game/spare/MirrorControls.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(MirrorControls, SwapableControls, objectsForMirror)

void MirrorControls::Swap() {
    for (const auto& control : objectsForMirror) control->pose.scale.x *= -1;
}
