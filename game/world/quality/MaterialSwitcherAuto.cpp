#include "game/world/quality/MaterialSwitcherAuto.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/SceneRenderer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hangar/settings/Settings.h"

SCENE_CLASS(MaterialSwitcherAuto, Component, settings)

void MaterialSwitcherAuto::WhenWoken() {
    Dispatcher::Subscribe(EventId::QualityLevelChanged, {this, &MaterialSwitcherAuto::Switch});
}

void MaterialSwitcherAuto::Switch() {
    if (Settings::GraphicsLevel() == currentGraphicsLevel) return;
    currentGraphicsLevel = Settings::GraphicsLevel();
    MaterialSwitcher::Apply(settings, currentGraphicsLevel, *object.Get<SceneRenderer>());
}
