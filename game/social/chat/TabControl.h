#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/social/chat/ChatRoom.h"

class LayoutContainer;
class ScrollableArea;
class ChatTab;
class ToggleButton;
class ToggleButtonGroup;
namespace Tanks::Models {
struct Room;
}

// The strip of chat tabs, one per room. It scrolls when they don't fit.
class TabControl : public Component {
public:
    Ref<LayoutContainer> tabsContainer;
    Ref<ToggleButtonGroup> toggleButtonGroup;
    Ref<ChatTab> tabsTemplate;
    bool alignTabsByCenter = true;

    Event<std::string> OnTabChanged;  // the name of the room's type

    int Count() const { return int(tabs.size()); }
    void AddTab(int position, const Tanks::Models::Room& room);
    void RemoveTab(Tanks::Models::ChatRoom room);
    void SwitchTo(Tanks::Models::ChatRoom room);

    void WhenWoken() override;

private:
    Ref<ToggleButton> Selected() const;
    void TellSelected();
    void LayOut();

    std::map<Tanks::Models::ChatRoom, Ref<ChatTab>> tabs;
    std::vector<Ref<ToggleButton>> toggleBtns;  // in the order they were added
    Ref<ScrollableArea> scrollableArea;
};
