#include "game/world/spare/ShadowDistanceSwitcher.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/QualityLevels.h"

SCENE_CLASS(ShadowDistanceSwitcher, Component, shadowDistance)

void ShadowDistanceSwitcher::WhenWoken() {
    storedShadowDistance = QualityLevels::ShadowDistance();
    storedLevel = QualityLevels::Current();
    QualityLevels::ShadowDistance(shadowDistance);
}

// Another level has brought its own distance; that of the lowest would take all its shadows away.
void ShadowDistanceSwitcher::WhenDestroyed() {
    if (QualityLevels::Current() == storedLevel) QualityLevels::ShadowDistance(storedShadowDistance);
}
