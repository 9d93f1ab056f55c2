#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class ClickableItem;
class ContextMenuItem;
class SlicedSprite;

namespace Tanks {
// A menu that pops up beside a list's row. Hidden menu rows leave no gaps, and the background fits the visible ones. A MenuBehaviour
// decides where it opens and what its rows do.
class ContextMenu : public Component {
public:
    Ref<SlicedSprite> sprBg;
    float minSprBgHeight = 0;  // in the background's own units, before its scale is applied
    Ref<SceneObject> sprHover;
    Ref<ContextMenuItem> menuItemTemplate;        // only for AddMenuItem, like firstMenuItemPos
    std::vector<Ref<ContextMenuItem>> menuItems;  // from the top
    Ref<SceneObject> wrapper;                     // shown while the menu is open
    int itemHeight = 75;                          // in world units
    Vec2 firstMenuItemPos;

    int Count() const;  // visible rows
    void HideContextMenu() { wrapper->Active(false); }

    void HideMenuItem(const std::string& name) { SetMenuItemShown(name, false); }
    void ShowMenuItem(const std::string& name) { SetMenuItemShown(name, true); }
    void SetMenuItemShown(const std::string& name, bool shown);
    void AddToBgSize(float height);  // in the same units as minSprBgHeight

    void WhenWoken() override;

    // Spare: nothing calls these.
    void AddMenuItem(const std::string& name, const std::string& labelKey);
    void ResetMenu();

protected:
    Ref<ContextMenuItem> Find(const std::string& name) const;

private:
    void FollowHover(const ContextMenuItem& row);
    void OnHoverOver(Ref<ClickableItem> item);
    void OnHoverOut() { sprHover->Active(false); }
    float RowHeightOfBg() const;  // itemHeight in the units of minSprBgHeight
};
}
