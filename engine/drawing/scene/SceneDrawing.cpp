#include "engine/drawing/scene/SceneDrawing.h"

#include <map>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleBatch.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/scene/Atmosphere.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/Light.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "engine/objects/SceneObject.h"

std::vector<Camera*>& SceneDrawing::Cameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

std::vector<SceneRenderer*>& SceneDrawing::Renderers() {
    static std::vector<SceneRenderer*> renderers;
    return renderers;
}

static Surroundings LightAndAir() {
    Surroundings air;
    if (Atmosphere::Current) air = *Atmosphere::Current;
    for (const Light* light : Light::All()) {
        const Pose pose = light->object.World();
        if (light->range > 0) {
            air.lamps.push_back({pose.position, light->range, light->colour, light->intensity});
        } else {  // a light without a range is the sun
            air.toSun = -pose.rotation.Forward();
            air.sun = light->colour;
            air.sunBrightness = light->intensity;
        }
    }
    return air;
}

void SceneDrawing::Draw(Renderer& renderer) {
    renderer.surroundings = LightAndAir();
    renderer.quality = QualityLevels::Drawing();

    static DrawList solids;  // reused, which saves allocations
    static ParticleBatch particles;
    std::multimap<int, Camera*> inOrder;
    for (Camera* camera : Cameras()) inOrder.emplace(camera->depth, camera);
    for (const auto& [depth, camera] : inOrder) {
        solids.Clear();
        particles.Clear();
        for (SceneRenderer* one : Renderers()) {
            solids.layer = one->object.layer;
            solids.thing = one->whole;  // all parts of a thing turn to glass together
            if (!(camera->hiddenLayers >> solids.layer & 1)) one->AddTo(solids, particles);
        }
        const View view = camera->View();
        camera->veils.Update(view, solids);
        renderer.Draw(view, solids, particles, camera->imagePass.Pointer().get());
    }
}
