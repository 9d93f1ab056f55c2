#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "game/social/chat/Room.h"

class ChatItem;
class LayoutContainer;
class ScrollableArea;

// What one room of the chat shows, the newest on top. All pages share one scrolling area.
class ChatPage : public Component {
public:
    Ref<ScrollableArea> scrollArea;
    bool scrollToMessage = false;  // the ChatController says so when messages have come: whoever is at the top stays there
    std::optional<int> lastId;     // of the newest message
    Tanks::Models::ChatRoom room{};

    static Ref<ChatPage> Create(Tanks::Models::ChatRoom room, const Ref<ScrollableArea>& scrollArea);  // hidden

    void AddChatMessage(const Tanks::Models::Message& message);
    void AddRequestToJoinClan(const Tanks::Models::Request& request);  // unless it is there
    void AddJoinClanMessage();
    void Remove(const Ref<ChatItem>& item);

    void Show();  // from its top

    void EachFrame() override;

private:
    void Add(const Ref<ChatItem>& itemTemplate, const std::function<void(const Ref<ChatItem>&)>& fill = {});
    void FitScrollArea();

    Ref<LayoutContainer> containerSizer;
    std::vector<Tanks::Models::Request> requests;  // that are shown
};
