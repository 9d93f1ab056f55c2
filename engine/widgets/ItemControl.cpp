/*
 * Fills in the clickable item on waking, unless one is already set.
 */
#include "engine/widgets/ItemControl.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(ItemControl, Component, item)

void ItemControl::WhenWoken() {
    if (!item) item = object.Get<ClickableItem>();
}
