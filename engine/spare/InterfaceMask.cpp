#include "engine/spare/InterfaceMask.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(InterfaceMask, Component)

void InterfaceMask::WhenEnabled() {
    const auto widget = object.Parent();
    if (widget) lifted = widget->GetBelow<FlatRenderer>(/*hiddenToo=*/true);
    for (const auto& renderer : lifted) renderer->sortingOrder += Lift;
}

void InterfaceMask::WhenDisabled() {
    for (const auto& renderer : lifted)
        if (renderer) renderer->sortingOrder -= Lift;
    lifted.clear();
}
