#include "game/world/quality/CubemapSwitcher.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Cubemap.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(CubemapSwitcher, Component, patternShader, cubemapPropertyKey, cubemap)

void CubemapSwitcher::WhenWoken() {
    Dispatcher::Subscribe(EventId::QualitySettingsChanged, this, &CubemapSwitcher::Switch);
}

void CubemapSwitcher::Switch() {
    const auto fits = [&](const Shared<Material>& material) { return material && material->Shader() == patternShader; };
    for (const auto& renderer : object.GetBelow<SceneRenderer>(HiddenToo)) {
        // Other renderers keep their shared materials, because OwnMaterials makes copies that are no longer drawn together.
        if (std::ranges::none_of(renderer->sharedMaterials, fits)) continue;
        for (const auto& material : renderer->OwnMaterials())
            if (fits(material)) material->Cubemap(cubemapPropertyKey, cubemap);
    }
}
