/*
 * Puts the context menu at the tapped row, then shifts it vertically if it would cross an edge of
 * the list. An open menu closes when this component is disabled.
 */
#include "game/social/leaderboards/ScoresMenuBehaviour.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/LayoutBox.h"
#include "game/foundation/tools/DT.h"
#include "game/social/menus/ContextMenu.h"

SCENE_CLASS(ScoresMenuBehaviour, MenuBehaviour, scoresScrollAreaUILayout)

void ScoresMenuBehaviour::SetContextMenuPosition(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout) {
    if (!contextMenu || !clickedItem) return DT::LogError("SetContextMenuPosition(). Some Parameters are null!");

    Vec3 place = clickedItem->object.Position();
    contextMenu->object.Position(place);
    // Measured after the move to the row, because the checks below need the edges that the menu
    // has there.
    const Box menu = sprBgRenderer->Bounds();
    const float top = scoresScrollAreaUILayout->MaxBounds().y, bottom = scoresScrollAreaUILayout->MinBounds().y;
    if (menu.max.y > top) place.y = top;  // the menu extends downwards from its position
    // With the lower edge at 0, a menu 120 high placed at 80 would end at -40, so it moves up to
    // 120. If both checks apply, this one wins.
    if (menu.min.y < bottom) place.y = bottom + (menu.max.y - menu.min.y);
    contextMenu->object.Position(place);
    MenuBehaviour::SetContextMenuPosition(clickedItem, itsLayout);  // records the menu's area: a tap outside closes it
}

void ScoresMenuBehaviour::WhenDisabled() {
    if (contextMenu && contextMenu->wrapper) contextMenu->HideContextMenu();
}
