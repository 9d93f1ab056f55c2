/*
 * Opens a context menu for a tapped row and closes it at the next touch elsewhere. ShowContextMenu
 * activates the menu and has it placed, SetContextMenuPosition stores its screen rectangle, and
 * the check in each frame compares the first touch with that rectangle.
 */
#include "game/social/menus/MenuBehaviour.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/social/menus/ContextMenu.h"

SCENE_CLASS(MenuBehaviour, Component, contextMenu)

void MenuBehaviour::WhenWoken() {
    sprBgRenderer = contextMenu->sprBg;
}

void MenuBehaviour::ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout) {
    if (contextMenu->Count() == 0) return;
    contextMenu->wrapper->Active(true);
    SetContextMenuPosition(clickedItem, itsLayout);
}

void MenuBehaviour::SetContextMenuPosition(const Ref<ClickableItem>&, const Ref<LayoutBox>&) {
    GetContextMenuRect();
}

void MenuBehaviour::GetContextMenuRect() {
    contextMenuBounds = sprBgRenderer->Bounds();
    // Measured when the menu is placed: if it moves or changes size while open, this has to be
    // called again, or touches are judged by the old rectangle.
    contextMenuRect = MiscTools::GetScreenRectOfRenderer(sprBgRenderer);
}

void MenuBehaviour::HideOnTouchOutsideBounds() {
    if (!contextMenu->wrapper->Active()) return;
    const auto touches = RawInput::Pointers();
    if (touches.empty() || touches.front().phase == Touch::Phase::Ended) return;  // the tap that opens the menu ends outside it
    if (!contextMenuRect.Contains(touches.front().position)) contextMenu->HideContextMenu();
}
