#include "game/social/chat/ChatPage.h"

#include <algorithm>

#include "engine/widgets/LayoutContainer.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/DT.h"
#include "game/social/chat/ChatController.h"
#include "game/social/chat/ChatItemMessage.h"
#include "game/social/chat/ChatItemRequestToJoinClan.h"
#include "game/social/chat/ChatManager.h"

static ChatController& Controller() {
    return *ChatManager::Instance->chatController;
}

Ref<ChatPage> ChatPage::Create(Tanks::Models::ChatRoom room, const Ref<ScrollableArea>& scrollArea) {
    const auto content = SceneObject::Create("Content_" + ToString(room), scrollArea->contentContainer);
    content->Active(false);

    const auto page = content->Add<ChatPage>();
    page->room = room;
    page->scrollArea = scrollArea;
    page->containerSizer = content->Add<LayoutContainer>();
    page->containerSizer->area = {};  // the messages start at the object's position
    page->containerSizer->spacing = float(Controller().spacingBetweenMessages);
    page->containerSizer->OnContentChange += {&*page, &ChatPage::FitScrollArea};
    return page;
}

void ChatPage::Show() {
    object.Active(true);
    containerSizer->Refresh();
    scrollArea->Value(0);
    scrollToMessage = true;  // the next frame also stops a swipe that still moves the list
}

void ChatPage::FitScrollArea() {
    if (object.Active()) scrollArea->ContentLength(containerSizer->InnerLength());
}

void ChatPage::AddChatMessage(const Tanks::Models::Message& message) {
    Add(Controller().chatMessageTemplate, [&](const Ref<ChatItem>& item) { item.As<ChatItemMessage>()->Init(message); });
}

void ChatPage::AddRequestToJoinClan(const Tanks::Models::Request& request) {
    if (std::ranges::find(requests, request) != requests.end()) return;
    Add(Controller().requestToJoinClanTemplate, [&](const Ref<ChatItem>& item) {
        item.As<ChatItemRequestToJoinClan>()->Init(request);
        requests.push_back(request);
    });
}

void ChatPage::RemoveRequestsExcept(const std::vector<Tanks::Models::Request>& open) {
    for (const auto& item : object.GetBelow<ChatItemRequestToJoinClan>(HiddenToo))
        if (!item->isDeciding && !std::ranges::count(open, item->request)) Remove(item);
}

void ChatPage::AddJoinClanMessage() {
    Add(Controller().joinClanMessageTemplate);
}

void ChatPage::Add(const Ref<ChatItem>& itemTemplate, const std::function<void(const Ref<ChatItem>&)>& fill) {
    if (!itemTemplate) return DT::LogError("Chat item template is null!");

    // 1. On a full page, the oldest entry makes room.
    const auto& entries = containerSizer->entries;
    if (!entries.empty() && std::ssize(entries) >= Controller().messagesToShow) Remove(entries.back()->object.Get<ChatItem>());

    // 2. The new entry goes on top. It is filled first, because its text decides its height.
    const float oldContentLength = containerSizer->InnerLength();
    const auto item = ChatItem::Create(this, itemTemplate);
    if (fill) fill(item);
    containerSizer->Insert(0, item->layout);

    // 3. For a reader who has scrolled down, the visible messages stay in place.
    if (object.Active() && scrollArea->Value() != 0) scrollArea->MoveContent(containerSizer->InnerLength() - oldContentLength);
}

void ChatPage::Remove(const Ref<ChatItem>& item) {
    if (const auto application = item.As<ChatItemRequestToJoinClan>()) std::erase(requests, application->request);
    containerSizer->Remove(item->layout);
    item->object.Destroy();
}

void ChatPage::EachFrame() {
    if (!scrollToMessage || scrollArea->Value() != 0) return;
    scrollToMessage = false;
    scrollArea->Value(0);  // it is already 0, but this also stops content that still moves after a swipe
}
