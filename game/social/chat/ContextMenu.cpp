/*
 * Counts the menu's shown entries; an empty reference or an inactive object in the list is
 * skipped.
 */
#include "game/social/chat/ContextMenu.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"

namespace Tanks {
SCENE_CLASS(ContextMenu, Component, sprBg, wrapper, items)

int ContextMenu::Count() const {
    return static_cast<int>(std::ranges::count_if(items, [](const auto& item) { return item && item->Active(); }));
}
}
