#include "game/gui/lists/FactoryClickableItem.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"

SCENE_CLASS(FactoryClickableItem, Component)

bool FactoryClickableItem::IsSwiped() const {
    const auto list = ScrollableArea();
    return list && list->IsSwipeInProgress();
}
