#include "engine/widgets/ShownInterface.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/widgets/GroupAlpha.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/ScrollableArea.h"

std::vector<ClickableItem*> ShownInterface::items;
std::vector<ScrollableArea*> ShownInterface::areas;
std::vector<GroupAlpha*> ShownInterface::alphas;
std::vector<InterfaceCamera*> ShownInterface::cameras;

InterfaceCamera* ShownInterface::MainCamera() {
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera)
        if (!(*camera)->shows && (*camera)->IsShowing()) return *camera;
    return nullptr;
}

InterfaceCamera* ShownInterface::CameraOf(const SceneObject& object) {
    for (InterfaceCamera* camera : cameras)
        if (camera->shows && camera->shows->Holds(object)) return camera->IsShowing() ? camera : nullptr;
    return MainCamera();
}

SeenBranches::SeenBranches() {
    for (const GroupAlpha* group : ShownInterface::alphas) branches.push_back({&group->object, {group->alpha, {}}});
    for (const ScrollableArea* area : ShownInterface::areas)
        if (area->clips && area->contentContainer) branches.push_back({&*area->contentContainer, {1, area->Window()}});
}

static Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.Right(), b.Right()) - x, std::min(a.Top(), b.Top()) - y};
}

Seen SeenBranches::Of(const SceneObject& object) const {
    Seen seen;
    for (const Branch& branch : branches) {
        if (!branch.top->Holds(object)) continue;
        seen.alpha *= branch.seen.alpha;
        if (branch.seen.window) seen.window = seen.window ? Common(*seen.window, *branch.seen.window) : branch.seen.window;
    }
    return seen;
}
