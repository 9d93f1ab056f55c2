#include "game/world/quality/ShadowDistance.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(ShadowDistance, Component, qualityName, shadowDistance, restoreOnDestroy)

void ShadowDistance::WhenWoken() {
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &ShadowDistance::UpdateShadowDistance);
}

bool ShadowDistance::IsItsLevel() const {
    return QualityLevels::Names()[QualityLevels::Current()] == qualityName;
}

void ShadowDistance::UpdateShadowDistance() {
    if (!IsItsLevel() || QualityLevels::ShadowDistance() == shadowDistance) return;  // a second call mustn't change `oldDistance`
    oldDistance = QualityLevels::ShadowDistance();
    QualityLevels::ShadowDistance(shadowDistance);
}

// If the player has chosen another level in the meantime, that level's own distance stays.
void ShadowDistance::WhenDestroyed() {
    if (restoreOnDestroy && oldDistance && IsItsLevel()) QualityLevels::ShadowDistance(*oldDistance);
}

void ShadowDistance::CheckContent() {
    if (std::ranges::count(QualityLevels::Names(), qualityName) == 0) DT::LogError(&object, "There is no quality level '{0}'", qualityName);
}
