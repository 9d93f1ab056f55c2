#include "game/hud/controls/SwapableControls.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/sprites/CameraAnchor.h"

SCENE_CLASS(SwapableControls, Component)
SCENE_CLASS(SwapControls, SwapableControls, objectsToSwap, anchorMiddleCenter)

void SwapableControls::BeforeFirstFrame() {
    if (Preferences::GetInt("SwapControls") != 0) Swap();
}

void SwapControls::Swap() {
    for (const auto& control : objectsToSwap) {
        if (const auto anchor = control->GetAbove<CameraAnchor>()) anchor->Place();  // an anchor that is still hidden hasn't done so yet
        const Vec3 place = control->Position();
        control->Position({2 * anchorMiddleCenter->Position().x - place.x, place.y, place.z});
    }
}
