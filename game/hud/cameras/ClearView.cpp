#include "game/hud/cameras/ClearView.h"

#include <algorithm>

#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"

void ClearView::Show(Vec3 camera, Vec3 vehicle) {
    constexpr float widest = 4;  // from a trunk to the end of its branches
    constexpr float veiled = 0.2f, fadingSpeed = 5;

    // 1. What is in the way now. Only the trunks are solid, so the branches are looked at by themselves.
    for (auto& obstacle : obstacles) obstacle.inTheWay = false;
    const Vec3 way = vehicle - camera;
    if (way != Vec3{})
        for (const auto& collider : Physics::InSphere(camera + way / 2, way.Length() / 2 + widest, Layers::Mask({"Default"}))) {
            if (collider->object.tag != "IgnoreCameraCollision") continue;
            const auto renderer = collider->object.Get<MeshRenderer>();
            float share = 0;
            if (renderer && renderer->Bounds().Ray(camera, way, &share) && share < 1) Add(renderer);
        }

    // 2. It fades, and comes back as it was.
    std::erase_if(obstacles, [](Obstacle& obstacle) {
        if (!obstacle.renderer) return true;
        obstacle.opacity = MoveTowards(obstacle.opacity, obstacle.inTheWay ? veiled : 1, fadingSpeed * Now::frameTime);
        const bool whole = obstacle.opacity == 1 && !obstacle.inTheWay;
        if (whole)
            obstacle.renderer->sharedMaterials = obstacle.sourceMaterials;
        else
            obstacle.renderer->sharedMaterials.front()->Colour("_Color", {1, 1, 1, obstacle.opacity});
        return whole;
    });
}

void ClearView::Add(const Ref<MeshRenderer>& renderer) {
    const auto known = std::ranges::find(obstacles, renderer, &Obstacle::renderer);
    if (known != obstacles.end()) {
        known->inTheWay = true;
        return;
    }
    obstacles.push_back({renderer, renderer->sharedMaterials});
    renderer->sharedMaterials = {Shared<Material>::Make("Blended")};
}
