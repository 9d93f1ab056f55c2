#include "game/world/quality/MaterialSwitcherAuto.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/SceneRenderer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/DeviceSettings.h"

SCENE_CLASS(MaterialSwitcherAuto, Component, settings)

void MaterialSwitcherAuto::WhenWoken() {
    Dispatcher::Subscribe(EventId::QualityLevelChanged, this, &MaterialSwitcherAuto::Switch);
}

void MaterialSwitcherAuto::Switch() {
    if (DeviceSettings::GraphicsLevel() == currentGraphicsLevel) return;
    currentGraphicsLevel = DeviceSettings::GraphicsLevel();
    MaterialSwitcher::Apply(settings, currentGraphicsLevel, *object.Get<SceneRenderer>());
}
