#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "game/social/chat/Room.h"

class ChatItem;
class LayoutContainer;
class ScrollableArea;

// The entries of one chat room, newest first. All pages share one scroll area.
class ChatPage : public Component {
public:
    Ref<ScrollableArea> scrollArea;
    bool scrollToMessage = false;  // set by the ChatController when there are new messages: a list that is at the top then stays there
    std::optional<int> lastId;     // of the newest message
    Tanks::Models::ChatRoom room{};

    static Ref<ChatPage> Create(Tanks::Models::ChatRoom room, const Ref<ScrollableArea>& scrollArea);  // creates it hidden

    void AddChatMessage(const Tanks::Models::Message& message);
    void AddRequestToJoinClan(const Tanks::Models::Request& request);  // unless it is already there
    void RemoveRequestsExcept(const std::vector<Tanks::Models::Request>& open);
    void AddJoinClanMessage();
    void Remove(const Ref<ChatItem>& item);

    void Show();  // scrolled to the top

    void EachFrame() override;

private:
    void Add(const Ref<ChatItem>& itemTemplate, const std::function<void(const Ref<ChatItem>&)>& fill = {});
    void FitScrollArea();

    Ref<LayoutContainer> containerSizer;
    std::vector<Tanks::Models::Request> requests;  // those that are shown
};
