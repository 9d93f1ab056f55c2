#include "game/world/quality/QualityCutter2.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_RECORD(ObjectsForQualityCutting, targetObject, minQuality, maxQuality)
SCENE_CLASS(QualityCutter2, Component, objectsForQualityCheck)

static void SmartSetActivity(const Ref<SceneObject>& targetObject, bool needState) {
    if (targetObject && targetObject->Active() != needState) targetObject->Active(needState);
}

void QualityCutter2::WhenWoken() {
    Dispatcher::Subscribe(EventId::QualityLevelChanged, this, &QualityCutter2::CheckAndRepaintAll);
}

void QualityCutter2::CheckAndRepaintAll() {
    const int level = QualityLevels::Current();
    for (const auto& [target, least, most] : objectsForQualityCheck) SmartSetActivity(target, least <= level && level <= most);
}
