#include "game/hud/controls/SwapableControls.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "engine/widgets/CameraAnchor.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(SwapableControls, Component)
SCENE_CLASS(SwapControls, SwapableControls, objectsToSwap, anchorMiddleCenter)

void SwapableControls::BeforeFirstFrame() {
    if (Preferences::GetInt("SwapControls") != 0) Swap();
}

void SwapControls::Swap() {
    for (const auto& control : objectsToSwap) ownPlaces.push_back(control->pose.position);
    Mirror();
    Dispatcher::Subscribe(EventId::ResolutionChanged, this, &SwapControls::Mirror);
}

// Repeated whenever the screen changes its shape: on narrower screens the controls in the corners are larger, and have farther to go.
void SwapControls::Mirror() {
    for (size_t i = 0; i < objectsToSwap.size(); ++i) {
        const auto& control = objectsToSwap[i];
        control->pose.position = ownPlaces[i];
        if (const auto anchor = control->GetAbove<CameraAnchor>()) anchor->Place();  // a hidden anchor isn't in its corner yet
        const Vec3 place = control->Position();
        control->Position({2 * anchorMiddleCenter->Position().x - place.x, place.y, place.z});
    }
}
