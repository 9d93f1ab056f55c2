#include "game/world/quality/MaterialSwitcher.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"

SCENE_RECORD(MaterialSwitcher::Setting, minGraphicsLevel, material)
SCENE_CLASS(MaterialSwitcher, Component, settings)

void MaterialSwitcher::Apply(const std::vector<Setting>& settings, GraphicsLevel graphicsLevel, SceneRenderer& renderer) {
    const Setting* best = nullptr;
    for (const Setting& setting : settings)
        if (setting.minGraphicsLevel <= graphicsLevel && (!best || setting.minGraphicsLevel > best->minGraphicsLevel)) best = &setting;
    if (best) renderer.MainMaterial(best->material);
}

void MaterialSwitcher::Switch(GraphicsLevel graphicsLevel) {
    Apply(settings, graphicsLevel, *object.Get<SceneRenderer>());
}
