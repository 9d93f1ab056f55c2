#pragma once

#include "engine/math/Pose.h"
#include "engine/math/Rect.h"
#include "engine/objects/Component.h"

class ClickableItem;
class LayoutBox;
class ObjectRenderer;
namespace Tanks {
class ContextMenu;
}

// A menu that opens beside a row of a list and closes when the player touches anything else.
class MenuBehaviour : public Component {
public:
    Ref<Tanks::ContextMenu> contextMenu;

    void ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout);  // only if the menu has entries
    // Derived classes place the menu beside the row before they call this or GetContextMenuRect.
    virtual void SetContextMenuPosition(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout);
    void HideOnTouchOutsideBounds();

    void WhenWoken() override;
    void EachFrame() override { HideOnTouchOutsideBounds(); }

protected:
    void GetContextMenuRect();  // stores the menu's rectangle in the fields below; to be called once the menu has been placed

    Ref<ObjectRenderer> sprBgRenderer;
    Rect contextMenuRect;   // in pixels
    Box contextMenuBounds;  // in world units; spare: nothing reads it
};
