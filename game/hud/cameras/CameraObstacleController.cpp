#include "game/hud/cameras/CameraObstacleController.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

SCENE_CLASS(CameraObstacleController, Component, radius, hideOnlyNameContains)

void CameraObstacleController::EachFrame() {
    const auto near = Physics::InSphere(object.Position(), radius, Layers::All, Physics::Triggers::Ignored);
    std::erase_if(storedColliders, [&](const auto& stored) { return !stored || std::ranges::find(near, stored) != near.end(); });
    SwitchRenderers(near, false);
    SwitchRenderers(storedColliders, true);  // no longer near
    // Colliders that are no longer near stay in the list until nothing is near. Showing them again in each frame does no harm.
    if (near.empty()) storedColliders.clear();
    storedColliders.insert(storedColliders.end(), near.begin(), near.end());
}

bool CameraObstacleController::IsExcluded(const Collider& collider) const {
    const auto isInName = [&](const std::string& word) { return collider.object.name.find(word) != std::string::npos; };
    return !hideOnlyNameContains.empty() && std::ranges::none_of(hideOnlyNameContains, isInName);
}

void CameraObstacleController::SwitchRenderers(const std::vector<Ref<Collider>>& colliders, bool shown) const {
    for (const auto& collider : colliders)
        if (!IsExcluded(*collider))
            for (const auto& renderer : collider->object.GetBelow<MeshRenderer>()) renderer->Enabled(shown);
}
