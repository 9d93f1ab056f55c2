#include "game/battle/bonuses/BonusItem.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/ObjectRenderer.h"

SCENE_CLASS(BonusItem, Component)

void BonusItem::SetVisible(bool visible) {
    for (const auto& renderer : object.GetBelow<ObjectRenderer>(true)) renderer->Enabled(visible);
}
