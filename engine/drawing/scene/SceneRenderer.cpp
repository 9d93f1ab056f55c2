#include "engine/drawing/scene/SceneRenderer.h"

#include <algorithm>

#include "engine/drawing/Frustum.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/objects/SceneObject.h"

const std::vector<Shared<Material>>& SceneRenderer::OwnMaterials() {
    ownMaterials.resize(sharedMaterials.size());
    for (size_t i = 0; i < sharedMaterials.size(); i++) {
        if (!sharedMaterials[i] || sharedMaterials[i] == ownMaterials[i]) continue;
        ownMaterials[i] = Shared<Material>::Make(*sharedMaterials[i]);
        ownMaterials[i]->name += " (Instance)";
        sharedMaterials[i] = ownMaterials[i];
    }
    return sharedMaterials;
}

Shared<Material> SceneRenderer::OwnMaterial() {
    return sharedMaterials.empty() ? Shared<Material>() : OwnMaterials().front();
}

void SceneRenderer::MainMaterial(Shared<Material> material) {
    if (sharedMaterials.empty()) sharedMaterials.emplace_back();
    sharedMaterials.front() = std::move(material);
}

const Material& SceneRenderer::FirstMaterial() const {
    static const Material plain("Lit");
    return sharedMaterials.empty() || !sharedMaterials[0] ? plain : *sharedMaterials[0];
}

bool SceneRenderer::Seen() {
    const Box bounds = Bounds();
    return std::ranges::any_of(SceneDrawing::Cameras(), [&](const Camera* camera) {
        return !(camera->hiddenLayers >> object.layer & 1) && Frustum(camera->View()).Sees(bounds);
    });
}

void SceneRenderer::WhenEnabled() {
    SceneDrawing::Renderers().push_back(this);
    whole = this;
    int layer = object.layer;
    for (Ref<SceneObject> above = object.Parent(); above; above = above->Parent()) {
        const auto larger = above->Get<MeshRenderer>();
        if (!larger) continue;                           // such as an axle, which shows nothing itself
        if (layer != 0 && above->layer != layer) break;  // anything on the default layer, 0, belongs to whatever is above it
        whole = &*larger;
        layer = above->layer;
    }
}

void SceneRenderer::WhenDisabled() {
    std::erase(SceneDrawing::Renderers(), this);
}
