#include "game/spare/ShadowDistanceSwitcher.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"

SCENE_CLASS(ShadowDistanceSwitcher, Component, shadowDistance)

void ShadowDistanceSwitcher::WhenWoken() {
    storedShadowDistance = QualityLevels::ShadowDistance();
    storedLevel = QualityLevels::Current();
    QualityLevels::ShadowDistance(shadowDistance);
}

// If the player has chosen another level in the meantime, that level's own distance stays. A stored 0 is put back, too: the lowest level
// has no shadows.
void ShadowDistanceSwitcher::WhenDestroyed() {
    if (QualityLevels::Current() == storedLevel) QualityLevels::ShadowDistance(storedShadowDistance);
}
