/*
 * Shifts the listed objects once, before the first frame, depending on the screen's proportions.
 */
#include "game/spare/SpriteHelper.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/Widgets.h"

SCENE_CLASS(SpriteHelper, Component, ladies)

void SpriteHelper::BeforeFirstFrame() {
    const Rect seen = Widgets::VisibleArea();
    // 1280 x 1024 gives 125; 4:3 gives 134.
    if (std::ceil(seen.width / seen.height * 100) != 125) return;  // 5:4, or narrower by less than a hundredth
    for (const auto& lady : ladies) lady->pose.position.y -= 50;
}
