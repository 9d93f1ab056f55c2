/*
 * Keeps a menu's rows packed and its background in step with the visible ones. SetMenuItemShown
 * switches a row, moves the rows after it and resizes the background by one row. Rows are measured
 * in world units but the background's height in its own, and RowHeightOfBg converts between them.
 * The rows share one highlight sprite, which changes its parent as the pointer moves.
 */
#include "game/social/menus/ContextMenu.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/Widgets.h"
#include "game/social/menus/ContextMenuItem.h"

namespace Tanks {
SCENE_CLASS(ContextMenu, Component, sprBg, minSprBgHeight, sprHover, menuItemTemplate, menuItems, wrapper, itemHeight, firstMenuItemPos)

void ContextMenu::WhenWoken() {
    for (const auto& row : menuItems)
        if (row) FollowHover(*row);
    HideContextMenu();
}

void ContextMenu::FollowHover(const ContextMenuItem& row) {
    Widgets::multiTouch = false;  // the highlight follows one finger; the next battle turns multi-touch on again
    // Without a highlight sprite nothing is subscribed, so the two hover handlers can use sprHover
    // unchecked.
    if (!sprHover) return;
    row.uiItem->OnHoverOver += {this, &ContextMenu::OnHoverOver};
    row.uiItem->OnHoverOut += {this, &ContextMenu::OnHoverOut};
}

void ContextMenu::OnHoverOver(Ref<ClickableItem> item) {
    sprHover->Parent(&item->object.GetAbove<ContextMenuItem>()->object);
    sprHover->Active(true);
}

int ContextMenu::Count() const {
    // MenuBehaviour asks for this count while the wrapper may still be hidden, so it must depend
    // on each row's own switch, not on whether the row can be seen.
    return int(std::ranges::count_if(menuItems, [](const auto& row) { return row && row->object.Active(); }));
}

Ref<ContextMenuItem> ContextMenu::Find(const std::string& name) const {
    const auto found = std::ranges::find_if(menuItems, [&](const auto& row) { return row && row->object.name == name; });
    return found == menuItems.end() ? nullptr : *found;
}

void ContextMenu::SetMenuItemShown(const std::string& name, bool shown) {
    const auto row = Find(name);
    // A row already in the wanted state must stop here, or the rows below would be moved a second
    // time.
    if (!row || row->object.Active() == shown) return;
    row->object.Active(shown);

    // The rows below make room or close the gap.
    const float growth = shown ? 1 : -1;
    // Hidden rows move along too, so they are in the right place when shown again. With itemHeight
    // 75, hiding the second of four rows raises the third and fourth by 75.
    for (auto later = std::ranges::find(menuItems, row) + 1; later != menuItems.end(); ++later)
        if (*later) (*later)->object.Position((*later)->object.Position() - Vec3{0, growth * float(itemHeight), 0});
    AddToBgSize(growth * RowHeightOfBg());

    if (Count() == 0) HideContextMenu();
}

void ContextMenu::AddMenuItem(const std::string& name, const std::string& labelKey) {
    if (menuItems.empty()) ResetMenu();
    if (!menuItemTemplate) return;

    // If the last row is hidden, the new one takes its place.
    Vec3 place{firstMenuItemPos.x, firstMenuItemPos.y, 0};
    if (!menuItems.empty()) {
        const SceneObject& last = menuItems.back()->object;
        place = last.pose.position - Vec3{0, last.Active() ? float(itemHeight) : 0, 0};
    }

    const Scenes::WakingTogether afterNaming;  // otherwise the label would wake at once and look up a text by the template's name
    const auto row = menuItemTemplate->object.Copy(wrapper)->Get<ContextMenuItem>();
    row->object.name = name;
    row->object.pose.position = place;
    row->Label(labelKey);
    FollowHover(*row);

    AddToBgSize(RowHeightOfBg());
    menuItems.push_back(row);
}

void ContextMenu::AddToBgSize(float height) {
    sprBg->dimensions.y = std::max(sprBg->dimensions.y + height, minSprBgHeight);
}

void ContextMenu::ResetMenu() {
    firstMenuItemPos = {sprBg->object.pose.position.x, sprBg->object.pose.position.y};
    sprBg->dimensions.y = 0;
}

float ContextMenu::RowHeightOfBg() const {
    // A row of 75 world units on a background scaled by 0.5 takes 150 of its own units. The
    // absolute value keeps the height positive for a mirrored background, whose scale is negative.
    return float(itemHeight) / std::abs(sprBg->scale.y);
}
}
