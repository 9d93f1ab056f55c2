/*
 * Keeps a strip of chat tabs, at most one per room type in its map, and reports which one is
 * selected. A choice made in the toggle group reaches TellSelected, which raises OnTabChanged.
 * Adding or removing a tab updates the group's buttons and the container together, and then LayOut
 * adapts the scrolling.
 */
#include "game/social/chat/TabControl.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/LayoutContainer.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/foundation/tools/DT.h"
#include "game/social/chat/ChatTab.h"

SCENE_CLASS(TabControl, Component, tabsContainer, toggleButtonGroup, tabsTemplate, alignTabsByCenter)

using Tanks::Models::ChatRoom;

void TabControl::WhenWoken() {
    // LayOut needs this reference, so the component must have woken before a tab is added or
    // removed.
    scrollableArea = object.Get<ScrollableArea>();
    toggleButtonGroup->OnChange += {this, &TabControl::TellSelected};
}

void TabControl::AddTab(int position, const Tanks::Models::Room& room) {
    const auto tab = ChatTab::Create(room, &tabsContainer->object, tabsTemplate);
    tabs[room.type] = tab;
    // The group's index follows this list, which is in order of adding; `position` affects only
    // the place in the container.
    toggleBtns.push_back(tab->toggleButton);
    toggleButtonGroup->Buttons(toggleBtns);
    tabsContainer->Insert(position, tab->layout);
    LayOut();
}

void TabControl::RemoveTab(ChatRoom room) {
    const auto found = tabs.find(room);
    if (found == tabs.end()) return DT::LogWarning("Cant delete {0} tab, it doesn't exist!", ToString(room));
    const auto tab = found->second;
    tabs.erase(found);

    // The group identifies the selected button by its index, which may change here. The player hasn't chosen another tab,
    // so no event is raised.
    const auto selected = Selected();
    toggleButtonGroup->OnChange -= {this, &TabControl::TellSelected};
    std::erase(toggleBtns, tab->toggleButton);
    toggleButtonGroup->Buttons(toggleBtns);
    // With toggles A, B, C and C selected, removing A moves C from index 2 to 1, so the selection
    // is restored by reference. If the removed tab was the selected one, nothing is restored here.
    if (selected && selected != tab->toggleButton) selected->IsOn(true);
    toggleButtonGroup->OnChange += {this, &TabControl::TellSelected};

    tabsContainer->Remove(tab->layout);
    // Destroyed last, because its toggle and layout are still needed to take it out of the group
    // and the container.
    tab->object.Destroy();
    LayOut();
}

void TabControl::SwitchTo(ChatRoom room) {
    const auto found = tabs.find(room);
    if (found == tabs.end()) return;
    // A group always has one toggle on, and raises no event when that one is chosen again.
    const auto toggle = found->second->toggleButton;
    toggle == Selected() ? TellSelected() : toggle->IsOn(true);
}

Ref<ToggleButton> TabControl::Selected() const {
    // A negative index becomes a huge number in size_t, so the one comparison below rejects it
    // too.
    const auto index = size_t(toggleButtonGroup->SelectedIndex());
    return index < toggleBtns.size() ? toggleBtns[index] : nullptr;
}

void TabControl::TellSelected() {
    if (const auto toggle = Selected()) OnTabChanged(toggle->object.name);
}

void TabControl::LayOut() {
    // With 600 visible and 400 of tabs, 200 is spare and the strip starts at 100. With 700 of
    // tabs, it starts at 0 and scrolls.
    const float length = tabsContainer->InnerLength(), spare = scrollableArea->VisibleLength() - length;
    scrollableArea->ContentLength(length);
    tabsContainer->object.pose.position.x = alignTabsByCenter && spare > 0 ? spare / 2 : 0;
}
