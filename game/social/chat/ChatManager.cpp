#include "game/social/chat/ChatManager.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/RightPanel.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/social/chat/ChatController.h"
#include "game/social/chat/ChatPage.h"
#include "game/sound/VoiceEventKey.h"

SCENE_CLASS(ChatManager, Component, templateContainer, chatTemplate, downloadInvocationRepeatRate, chatToggleButton, OnChatButtonClicked)

using Tanks::Models::ChatRoom;

static std::string KeyOf(ChatRoom room) {
    return Lowered(ToString(room));
}

void ChatManager::WhenWoken() {
    Instance = this;
    if (!chatTemplate || !templateContainer) {
        DT::LogError("You have to assign Chat Template in Controller_hangar's Chat Manager component!");
        return DT::LogError("You have to assign Template Container in Controller_hangar's Chat Manager component!");
    }
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &ChatManager::Start);
    Dispatcher::Subscribe(EventId::ClanChanged, this, &ChatManager::OnClanChanged);
}

void ChatManager::BeforeFirstFrame() {
    chatToggleButton->Activated(bool(chat));
}

void ChatManager::Start() {
    if (chat) return;
    // The container is hidden until its page opens, so a copy made inside it would only wake then. This one must work at once.
    chat = chatTemplate->Copy();
    chat->Active(false);
    chat->Parent(templateContainer);
    chatController = chat->Get<ChatController>();

    if (!ProfileInfo::Clan()) chatController->InitClanChatRoom(nullptr);  // this room explains how to join a clan
    CallEvery(downloadInvocationRepeatRate, &ChatManager::LoadChatMessages);
    chatToggleButton->Activated(true);
}

void ChatManager::OnChatButtonClicked() {
    if (!chat || RightPanel::IsSwiped()) return;
    GUIPager::SetActivePage("Chat");
    Dispatcher::Send(EventId::VoiceRequired, EventInfo_I(VoiceEventKey::ChatEnter));
    chat->Active(true);
    LoadChatMessages();
}

void ChatManager::OnClanChanged() {
    if (!chat) return;
    chatController->RemoveChatRoom(ChatRoom::Clan);
    ProfileInfo::Clan() ? LoadClanMessages() : chatController->InitClanChatRoom(nullptr);
}

// ---- The game server

void ChatManager::LoadChatMessages() {
    if (!std::exchange(firstInvocation, false) && !chat->Shown()) return;

    const auto request = Http::Manager::CreateRequest("/chat/getMessages");
    for (const auto& [room, page] : chatController->chatRooms) AddLastId(*request, KeyOf(room), room);
    Exchange(request, ChatRoom::Unspecified, Errand::Load);
    if (ProfileInfo::Clan()) LoadClanMessages();
}

void ChatManager::LoadClanMessages() {
    const auto request = Http::Manager::CreateRequest("/chat/getClanMessages");
    AddLastId(*request, KeyOf(ChatRoom::Clan), ChatRoom::Clan);
    Exchange(request, ChatRoom::Clan, Errand::Load);
}

void ChatManager::SendChatMessage(const std::string& text, ChatRoom room) {
    const auto request = Http::Manager::CreateRequest(room == ChatRoom::Clan ? "/chat/setClanMessage" : "/chat/setMessage");
    request->Form.Add("room", KeyOf(room));
    request->Form.Add("message", text);
    AddLastId(*request, "lastMessageId", room);
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    Exchange(request, room, Errand::Send);
}

void ChatManager::AddLastId(Http::Request& request, const std::string& field, ChatRoom room) const {
    const auto page = chatController->PageOf(room);
    if (page && page->lastId) request.Form.Add(field, std::to_string(*page->lastId));
}

Task<> ChatManager::Exchange(Shared<Http::Request> request, ChatRoom room, Errand errand) {
    const auto clan = ProfileInfo::Clan();
    const auto response = co_await Http::Manager::Send(request);
    if (!Alive()) co_return;

    // SendChatMessage has shown this indicator. If a poll is answered first, that hides it, too.
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    if (room == ChatRoom::Clan && clan != ProfileInfo::Clan()) co_return;  // about a clan that the player has left meanwhile
    if (!response->HaveErrors)
        chatController->ChatDataReceived(response->Prefs, room);
    else if (errand == Errand::Send) {
        DT::LogError("Can't send message to our server. Error: {0}", response->error);
        chatController->MessageRefused(response->IsNetworkError() ? Localizer::GetText("NTPConnectionError")
                                                                  : Http::Manager::LocalizeServerErrCode(response->ServerError));
    } else  // the text is logged as a JSON string, which keeps it on one line
        DT::LogError("Can't load chat data. Error: {0} Result text: {1}", response->error,
                     Json(response->text).dump(-1, ' ', false, Json::error_handler_t::replace));
    // The commander has removed or accepted the player. Fetching the profile updates that, and the clan's room closes or opens.
    const bool isRemoved = response->ServerError == Http::Error::PlayerNotInClan;
    const bool isAccepted = !ProfileInfo::Clan() && response->Prefs.ValueBool("isInClan");
    if (isRemoved || isAccepted) ProfileInfo::SaveAndFetch();
}
