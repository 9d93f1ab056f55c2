#include "game/social/chat/ChatMenuBehaviour.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"
#include "game/social/chat/ChatController.h"
#include "game/social/chat/ChatManager.h"
#include "game/social/chat/ChatPage.h"
#include "game/social/friends/FriendsManager.h"
#include "game/social/menus/PlayerContextMenu.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/players/PlayerInfo.h"

SCENE_CLASS(ChatMenuBehaviour, MenuBehaviour, chatScrollArea, ShowPlayerInfo, SendChatMessage, OnAddToFriends, OnRemoveFromFriends,
            OnChatBlacklist, ChatComplainQuestion, ChatBanQuestion)

static std::string BanTime() {
    return Clock::GetTimerString(GameData::chatModeratorAvailableBanTime, Clock::WithoutZeros);
}

// From the tapped row's upper right corner to the menu's upper left one, in units. A missing edition is a compile error.
static Vec3 MenuOffset(float itemHeight) {
    using enum Interface;
    switch (GameData::CurInterface()) {
        case Drovane:
            return {113, 0, 0};
        case Quillon:
            return {128, 0, 0};
        case Pemzik:
            return {140, -14, 0};
        case Halvren:
        case Kestrane:
        case Orvalis:
            return {146, 0, 0};
        case Yselle:
        case Nortage:
        case Morkane:
            return {55, 0, 0};
        case Zentrik:
            break;
    }
    const float spacing = float(ChatManager::Instance->chatController->spacingBetweenMessages);
    return {55, -itemHeight - spacing, 0};  // at the next row
}

void ChatMenuBehaviour::WhenWoken() {
    Instance = this;
    MenuBehaviour::WhenWoken();
    LabelBanRow();
    chatScrollAreaUILayout = chatScrollArea->object.GetAbove<LayoutBox>();
    chatScrollArea->OnScroll += {this, &ChatMenuBehaviour::HideMenu};
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &ChatMenuBehaviour::LabelBanRow);
}

// Also called when the hangar ends, and the menu may already be gone by then.
void ChatMenuBehaviour::HideMenu() {
    if (contextMenu && contextMenu->wrapper) contextMenu->HideContextMenu();
}

void ChatMenuBehaviour::LabelBanRow() {
    contextMenu->wrapper->Child("ChatBan/lblChatBan")->Get<LabelLocalizationAgent>()->Parameter(BanTime());
}

// ---- Opening

void ChatMenuBehaviour::ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout,
                                        const Tanks::Models::Player& player) {
    chatPlayer = player;
    FriendsManager::SetUpMenu(player, contextMenu.As<PlayerContextMenu>());
    SetUpSpecialRows();
    MenuBehaviour::ShowContextMenu(clickedItem, itsLayout);
}

void ChatMenuBehaviour::SetUpSpecialRows() {
    const auto page = ChatManager::Instance->chatController->currentChatPage;
    const bool isOther = chatPlayer.id != ProfileInfo::profileId;
    const bool isModerated = isOther && !(page && page->room == Tanks::Models::ChatRoom::Clan);  // clans moderate themselves
    const bool mayComplain = GameData::chatIsComplaintsEnabled && ProfileInfo::Level() >= GameData::chatMinComplainLevel;

    contextMenu->SetMenuItemShown("ChatBan", isModerated && ProfileInfo::PlayerPrivilege() != ProfileInfo::PlayerPrivileges::None);
    contextMenu->SetMenuItemShown("ChatComplaint", isModerated && mayComplain);
    contextMenu->SetMenuItemShown("Blacklist", isOther && std::ranges::count(blacklistedPlayerIds, chatPlayer.id) == 0);
}

void ChatMenuBehaviour::SetContextMenuPosition(const Ref<ClickableItem>&, const Ref<LayoutBox>& itsLayout) {
    const float itemHeight = itsLayout->MaxBounds().y - itsLayout->MinBounds().y;
    const float menuHeight = sprBgRenderer->Bounds().Size().y;
    const Vec3 offset = MenuOffset(itemHeight);

    // The menu extends down from the row's upper edge. If it doesn't fit there, it extends up from the lower edge with the offset mirrored,
    // as far as there is room above.
    Vec3 corner = itsLayout->MaxBounds() + offset;
    if (corner.y - menuHeight < chatScrollAreaUILayout->MinBounds().y) corner.y += menuHeight - 2 * offset.y - itemHeight;
    corner.y = std::min(corner.y, chatScrollAreaUILayout->MaxBounds().y);

    contextMenu->object.Position(corner);
    contextMenu->object.pose.position.z = 0;
    GetContextMenuRect();  // records the menu's area: a touch outside closes it
}

// ---- The rows

void ChatMenuBehaviour::ShowPlayerInfo() {
    HideMenu();
    PlayerInfo::Instance->Show(chatPlayer.id, chatPlayer.nickName);
}

void ChatMenuBehaviour::SendChatMessage() {
    HideMenu();
    ChatManager::Instance->chatController->InsertNickName(chatPlayer.nickName);
}

void ChatMenuBehaviour::OnAddToFriends() {
    HideMenu();
    FriendsManager::AddToFriends(chatPlayer.id);
}

void ChatMenuBehaviour::OnRemoveFromFriends() {
    HideMenu();
    FriendsManager::RemoveFromFriends(chatPlayer.id);
}

void ChatMenuBehaviour::OnChatBlacklist() {
    Ask(Blacklisting);
}

void ChatMenuBehaviour::ChatComplainQuestion() {
    Ask(Complaint);
}

void ChatMenuBehaviour::ChatBanQuestion() {
    Ask(Ban);
}

// The answer applies to the player named in the question, even if another one has been tapped since.
void ChatMenuBehaviour::Ask(const Measure& measure) {
    HideMenu();
    const auto answered = [this, &measure, against = chatPlayer](MessageBox::Answer answer) {
        if (answer == MessageBox::Answer::Yes) Take(&measure, against);
    };
    MessageBox::Show(MessageBox::Type::Question, Localizer::GetText(measure.questionKey, {TextMesh::Plain(chatPlayer.nickName)}),
                     {this, answered});
}

Task<> ChatMenuBehaviour::Take(const Measure* measure, Tanks::Models::Player against) {
    const auto request = Http::Manager::CreateRequest(measure->path);
    request->Form.Add("playerId", std::to_string(against.id));
    const auto response = co_await Http::Manager::Send(request);
    if (!Alive()) co_return;
    if (response->HaveErrors) {
        DT::LogError("Request for {0} failed! Error: {1}", request->Url, response->error);
        co_return TellFailure(*response);
    }

    if (measure == &Blacklisting) blacklistedPlayerIds.push_back(against.id);
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText(measure->doneKey, {TextMesh::Plain(against.nickName), BanTime()}));
}
