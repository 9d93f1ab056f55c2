/*
 * Shows the menu of a clan's row and carries out its entries. ShowContextMenu stores the tapped
 * clan in scoresClan, which the entries read, so it has to run before them. Applying to join first
 * asks the player; only a Yes sends the request, and its outcome is then reported.
 */
#include "game/social/leaderboards/ScoresMenuBehaviourClan.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpRequest.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"
#include "game/social/clans/ClansManager.h"
#include "game/social/menus/ContextMenu.h"
#include "game/social/networks/GameDataSocial.h"

SCENE_CLASS(ScoresMenuBehaviourClan, ScoresMenuBehaviour, ShowClanInfo, OnClanApplyToJoin)

// Players choose clan names, so colour codes in them must not affect the message.
static std::string NameForMessage(const Tanks::Models::Clan& clan) {
    // The name is converted only if the message box's label interprets inline styling; otherwise
    // it is passed on as it is.
    return MessageBox::Instance && MessageBox::Instance->textMesh->inlineStyling ? TextMesh::Plain(clan.name) : clan.name;
}

void ScoresMenuBehaviourClan::ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout,
                                              const Tanks::Models::Clan& clan) {
    scoresClan = clan;
    // Reads scoresClan, so it comes after the assignment, and it settles the join entry before the
    // menu is shown.
    SetUpSpecialButtons();
    MenuBehaviour::ShowContextMenu(clickedItem, itsLayout);
}

void ScoresMenuBehaviourClan::SetUpSpecialButtons() {
    const bool hasRoom = scoresClan.membersCount < GameData::maxClanMembers;
    // Joining needs a free place, a player without a clan and a sufficient level. If the limit
    // were 50, a clan of 49 would have room and one of 50 wouldn't. The menu is used for one row
    // after another, so the entry is set in both cases.
    if (hasRoom && !ProfileInfo::Clan() && ProfileInfo::Level() >= GameData::accountManagementMinLevel)
        contextMenu->ShowMenuItem("ClanJoin");
    else
        contextMenu->HideMenuItem("ClanJoin");
}

void ScoresMenuBehaviourClan::ShowClanInfo() {
    ClansManager::Instance->OpenParticularClanWebPage(scoresClan);
    contextMenu->HideContextMenu();
}

void ScoresMenuBehaviourClan::OnClanApplyToJoin() {
    contextMenu->HideContextMenu();
    // Captures a copy of the clan, because a tap on another row could change scoresClan before the
    // question is answered.
    const auto answered = [this, clan = scoresClan](MessageBox::Answer answer) {
        if (answer == MessageBox::Answer::Yes) ClanApplyToJoin(clan);
    };
    MessageBox::Show(MessageBox::Type::Question, Localizer::GetText("lblClanApplyToJoin", {NameForMessage(scoresClan)}), {this, answered});
}

// Takes the clan by value, since the coroutine still needs its name after waiting for the server.
Task<> ScoresMenuBehaviourClan::ClanApplyToJoin(Tanks::Models::Clan clan) {
    const auto request = Http::Manager::CreateRequest("/player/addClanRequest");
    request->Form.Add("clanId", std::to_string(clan.id));
    const auto response = co_await Http::Manager::Send(request);
    // The component may be gone when the answer arrives; then neither success nor failure is
    // reported.
    if (!Alive()) co_return;
    if (response->HaveErrors) co_return TellFailure(*response);

    // A second parameter, for texts that say how long the clan may take to answer. No text uses it yet. As no option has that time, it is
    // the length of a ban from the chat.
    const std::string wait = Clock::GetTimerString(GameData::chatModeratorAvailableBanTime, Clock::WithoutZeros);
    MessageBox::Show(MessageBox::Type::Info, Localizer::GetText("lblClanAppliedToJoin", {NameForMessage(clan), wait}));
}
