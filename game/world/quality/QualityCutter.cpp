#include "game/world/quality/QualityCutter.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_RECORD(QualityCutter::QualityCutterSetting, qualityLevel, objectsToEnable, objectsToDisable)
SCENE_CLASS(QualityCutter, Component, settings)

void QualityCutter::WhenWoken() {
    Dispatcher::Subscribe(EventId::QualityLevelChanged, this, &QualityCutter::Refresh);
}

void QualityCutter::Refresh() {
    const auto* currentSetting = FindCurrentSetting();
    if (!currentSetting) return;
    MiscTools::SetObjectsActivity(currentSetting->objectsToDisable, false);
    MiscTools::SetObjectsActivity(currentSetting->objectsToEnable, true);
}

const QualityCutter::QualityCutterSetting* QualityCutter::FindCurrentSetting() {
    if (settings.empty()) {
        DT::LogError(&object, "Quality cutter settings not found!");
        return nullptr;
    }
    const int level = QualityLevels::Current();
    const QualityCutterSetting* chosen = &settings.front();
    int best = 0;  // so a setting for level 0 is used at level 0 only, never as the nearest one below
    for (const auto& setting : std::span(settings).subspan(1)) {
        if (setting.qualityLevel == level) return &setting;
        if (setting.qualityLevel > level || setting.qualityLevel <= best) continue;
        chosen = &setting;
        best = setting.qualityLevel;
    }
    return chosen;
}
