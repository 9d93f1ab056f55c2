#include "game/social/chat/ChatController.h"

#include "engine/base/Utf8.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/input/RawInput.h"
#include "engine/sound/AudioClip.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "engine/widgets/TextInput.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/social/chat/ChatItem.h"
#include "game/social/chat/ChatManager.h"
#include "game/social/chat/ChatPage.h"
#include "game/social/chat/TabControl.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/sound/AudioDispatcher.h"
#include "rules/GameRules.h"

SCENE_CLASS(ChatController, Component, chatMessageTemplate, requestToJoinClanTemplate, joinClanMessageTemplate, scrollArea, messageInput,
            btnSend, tabControl, clickSound, messagesToShow, spacingBetweenMessages, maxMessageMeshXBound, nickNameDelimiter,
            SendChatMessage)

using Tanks::Models::Chat;
using Tanks::Models::Room;

void ChatController::WhenWoken() {
    messageInput->maxLength = GameRules::longestChatMessage;
    messageInput->text.changed += {this, &ChatController::OnMessageChanged};
    tabControl->OnTabChanged += {this, &ChatController::OnTabChanged};
    OnMessageChanged();
}

// Keys are ignored while a message box is open, because the Return that closes it would also resend the refused message.
void ChatController::EachFrame() {
    if (!MessageBox::IsShown()) ReadKeys();
}

void ChatController::EachFrameLate() {
    if (screenBottom.HasMoved()) ScreenBottom::StretchTo(ScreenBottom::Height(), *object.Get<LayoutBox>());
}

// ---- Rooms

Ref<ChatPage> ChatController::PageOf(ChatRoom room) const {
    const auto found = chatRooms.find(room);
    return found == chatRooms.end() ? nullptr : found->second;
}

void ChatController::ChatDataReceived(const JsonPrefs& answer, ChatRoom askedFor) {
    Chat chat = askedFor == ChatRoom::Clan ? Chat(ChatRoom::Clan, Room(answer)) : Chat(answer);
    for (auto& [type, room] : chat.Rooms) room.type = type;

    // 1. New rooms get a page and a tab. If no room is shown yet, the first one is.
    if (askedFor == ChatRoom::Unspecified) InitCommonRooms(chat);
    if (askedFor == ChatRoom::Clan) InitClanChatRoom(&chat);
    if (!currentChatPage && !chatRooms.empty()) tabControl->SwitchTo(chatRooms.begin()->first);

    // 2. Players who write are shown their ban every time, those who only read just once. Polls ask for all common rooms at once, so an
    // answer about a single one belongs to a message that the player has sent. The clan's room has no bans.
    const bool hasWritten = askedFor != ChatRoom::Unspecified;
    if (object.Shown()) ShowBan(chat.Ban, hasWritten);

    // 3. New messages go onto the pages.
    bool hasNews = false;
    for (const auto& [type, room] : chat.Rooms) hasNews |= Merge(room);
    if (!hasNews) return;
    if (currentChatPage) currentChatPage->scrollToMessage = true;
    if (object.Shown()) AudioDispatcher::PlayClip(clickSound);
}

void ChatController::InitCommonRooms(const Chat& chat) {
    for (const auto& [type, room] : chat.Rooms) {
        if (type == ChatRoom::Clan || room.Name == UNKNOWN_AREA_NAME || chatRooms.contains(type)) continue;
        chatRooms[type] = ChatPage::Create(type, scrollArea);
        tabControl->AddTab(tabControl->Count(), room);
    }
}

void ChatController::InitClanChatRoom(const Chat* chat) {
    if (chatRooms.contains(ChatRoom::Clan)) return;
    const auto page = chatRooms[ChatRoom::Clan] = ChatPage::Create(ChatRoom::Clan, scrollArea);

    if (chat && chat->Rooms.contains(ChatRoom::Clan)) {
        tabControl->AddTab(0, chat->Rooms.at(ChatRoom::Clan));
        if (!currentChatPage) tabControl->SwitchTo(ChatRoom::Clan);
        return;
    }
    // Players can join clans from accountManagementMinLevel on, but the tab appears one level later. That is meant.
    const bool mayHaveClan = ProfileInfo::Level() > GameData::accountManagementMinLevel;
    if (mayHaveClan) tabControl->AddTab(0, Room("Clan", "", ChatRoom::Clan));
    page->AddJoinClanMessage();
}

void ChatController::RemoveChatRoom(ChatRoom room) {
    const auto page = PageOf(room);
    if (!page) return;
    if (page == currentChatPage) currentChatPage = nullptr;
    page->object.Destroy();
    chatRooms.erase(room);
    tabControl->RemoveTab(room);
}

// Answers may overlap, so a page only takes messages that it doesn't have yet.
bool ChatController::Merge(const Room& room) {
    const auto page = PageOf(room.type);
    if (!page) return false;

    const auto lastIdBefore = page->lastId;
    for (const auto& message : room.Messages) {
        if (page->lastId && message.id <= *page->lastId) continue;
        page->AddChatMessage(message);
        page->lastId = message.id;
    }
    if (room.type == ChatRoom::Clan) {
        // The others were decided on the clan's web page, or the applicant has joined another clan.
        page->RemoveRequestsExcept(room.Requests);
        for (const auto& request : room.Requests) page->AddRequestToJoinClan(request);
    }
    return page->lastId != lastIdBefore;
}

void ChatController::ShowBan(long long end, bool always) {
    const long long remaining = end - static_cast<long long>(GameData::CorrectedCurrentTimeStamp());
    if (end <= 0 || remaining <= 0 || (end == shownBanEnd && !always)) return;
    shownBanEnd = end;
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("ChatBannedFor", {Clock::GetTimerString(remaining)}));
}

void ChatController::OnTabChanged(std::string name) {
    const auto room = FromString<ChatRoom>(name);
    if (!room) DT::LogError("Enum conversion failed: {0} is no room of the chat", name);

    // Leaving a room polls all of them. A waiting indicator is shown unless the player goes to the clan's room; ChatManager hides it when
    // the answer arrives.
    if (currentChatPage) {
        if (room != ChatRoom::Clan && object.Shown()) BravikSplashScreen::SetActiveWaitingIndicator(true);
        currentChatPage->object.Active(false);
        ChatManager::Instance->LoadChatMessages();
    }
    if (const auto page = room ? PageOf(*room) : nullptr) {
        currentChatPage = page;
        page->Show();
    }
}

// ---- Writing

void ChatController::OnMessageChanged() {
    const std::string& text = messageInput->text;
    if (!text.empty() && !nickClicked) userTyped = true;
    btnSend->Activated(!text.empty() && userTyped);

    const bool isFull = messageInput->label->EstimatedBounds(text).width > float(maxMessageMeshXBound);
    messageInput->maxLength = isFull ? CharacterCount(text) : GameRules::longestChatMessage;
}

void ChatController::InsertNickName(const std::string& nickname) {
    nickClicked = true;
    messageInput->text = FirstCharacters(*messageInput->text + nickname + nickNameDelimiter, messageInput->maxLength);
    nickClicked = false;
}

void ChatController::SendChatMessage() {
    messageInput->IsFocused(false);  // comes first, because it adds the word that an input method is still composing
    if (messageInput->text->empty() || !currentChatPage) return;
    if (currentChatPage->room == ChatRoom::Clan && !ProfileInfo::Clan()) return;

    if (ProfileInfo::Level() < GameData::chatMinAccessLevel) {
        MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("lblInaccessible", {std::to_string(GameData::chatMinAccessLevel)}));
    } else {
        ChatManager::Instance->SendChatMessage(messageInput->text, currentChatPage->room);
        scrollArea->Value(0);  // to the newest message
    }
    userTyped = false;
    sent = messageInput->text;
    messageInput->text = "";
}

// Shows the player the reason, and puts their text back into the field.
void ChatController::MessageRefused(const std::string& why) {
    if (messageInput->text->empty()) messageInput->text = sent;
    if (shownBanEnd > static_cast<long long>(GameData::CorrectedCurrentTimeStamp())) return ShowBan(shownBanEnd, /*always=*/true);
    MessageBox::Show(MessageBox::Type::Info, why);
}

void ChatController::ReadKeys() {
    // "Done" on a phone's keyboard arrives as Return.
    if (userTyped && (RawInput::Pressed(Key::Return) || RawInput::Pressed(Key::KeypadEnter))) SendChatMessage();

    // Lets developers fill a room without typing.
    if (!Device::DebugBuild() || !RawInput::Held(Key::LeftAlt)) return;
    for (const auto& [key, text] : {std::pair(Key::Z, "(V) ( ;,,;) (V)"), {Key::X, "(V) (;,,; ) (V)"}}) {
        if (!RawInput::Pressed(key)) continue;
        messageInput->text = text;
        SendChatMessage();
    }
}
