#include "game/social/friends/FriendsManager.h"

#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/MessageBox.h"
#include "game/link/networks/Player.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpRequest.h"
#include "game/link/requests/HttpResponse.h"
#include "game/options/GameDataClock.h"
#include "game/social/friends/FriendsScoresPage.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/menus/PlayerContextMenu.h"
#include "game/social/networks/SocialSettings.h"

Json FriendsManager::FriendsScoresData = Json::array();
std::vector<std::string> FriendsManager::socialFriendsUids;
std::string FriendsManager::social;

void FriendsManager::WhenWoken() {
    Instance = this;
    TakeSocialFriends();
    // Saving the profile links it to the network. The game server only looks up network friends for linked players.
    if (const auto hub = SocialSettings::Instance())
        hub->LoginSucceed += {this, [this] { ProfileInfo::SaveToServer({this, &FriendsManager::TakeSocialFriends}); }};
}

void FriendsManager::TakeSocialFriends() {
    socialFriendsUids = SocialSettings::GetSocialService().GetFriendsAppUsersIds();
    if (!socialFriendsUids.empty()) social = Lowered(ToString(SocialSettings::Platform()));
    Refresh();
}

void FriendsManager::AddSocialFriends(Http::Request& request) {
    if (social.empty() || socialFriendsUids.empty()) return;
    request.Form.Add("friends", ToJsonString(Json(socialFriendsUids)));
    request.Form.Add("social", social);
}

void FriendsManager::UpdateFriends() {
    if (Instance && nextFriendsUpdateTime < GameData::CurrentTimeStamp()) Refresh();
}

Task<> FriendsManager::Refresh() {
    const auto request = Http::Manager::CreateRequest("/statistics/friends");
    AddSocialFriends(*request);
    nextFriendsUpdateTime = GameData::CurrentTimeStamp() + friendsUpdateInterval;
    const auto answer = co_await Http::Manager::Send(request);
    if (answer->HaveErrors) co_return DT::Log("Friends update failed");
    Apply(answer);
}

void FriendsManager::AddToFriends(int playerId, Handler<> success) {
    Change("/player/addFriend", playerId, std::move(success), "Failed to add friend");
}

void FriendsManager::RemoveFromFriends(int playerId, Handler<> success) {
    Change("/player/removeFriend", playerId, std::move(success), "Failed to remove friend");
}

Task<> FriendsManager::Change(std::string path, int playerId, Handler<> success, std::string failure) {
    const auto request = Http::Manager::CreateRequest(path);
    request->Form.Add("playerId", std::to_string(playerId));
    AddSocialFriends(*request);
    const auto answer = co_await Http::Manager::Send(request);
    if (answer->HaveErrors) co_return MessageBox::Show(MessageBox::Type::Info, failure);
    Apply(answer);
    success();
}

// The hangar runs this routine, because routines of the leaderboard box end when it is hidden.
void FriendsManager::Apply(const Shared<Http::Response>& answer) {
    if (HangarVisit::current) HangarVisit::current->Run(FillPage(answer));
}

Routine FriendsManager::FillPage(Shared<Http::Response> answer) {
    while (friendsUpdateInProgress) co_await NextFrame;
    friendsUpdateInProgress = true;
    const Finally end{[] { friendsUpdateInProgress = false; }};

    const auto page = ScoresController::Instance ? ScoresController::Instance->friendsScores : Ref<FriendsScoresPage>();
    if (!page || !answer->Prefs.Contains("status") || !answer->Prefs.Contains("stats")) co_return;
    constexpr int failed = 0, done = 1;  // `failed` never gets here, because it counts as an error of the request
    const int status = answer->Prefs.ValueInt("status");
    if (status == failed) DT::LogError("Failed to update friends list or no friends");
    if (status != done) co_return;

    FriendsScoresData = answer->Prefs.ValueObjectList("stats");
    page->Clear();
    for (const Json& row : answer->Prefs.ValueObjectList("stats")) {
        page->AddItem(row);
        co_await NextFrame;  // one row per frame, to keep frames short
    }
    page->Reposition();
    Dispatcher::Send(EventId::FriendsScoresHighlightedItemsReady);
}

void FriendsManager::SetUpMenu(const Tanks::Models::Player& player, const Ref<PlayerContextMenu>& menu) {
    const bool isFriend = !isAlreadyFriends(player, menu);  // which returns the opposite of what its name says
    menu->SetAddRemoveFriendsLabel(isFriend);
}

bool FriendsManager::isAlreadyFriends(const Tanks::Models::Player& player, const Ref<PlayerContextMenu>& menu) {
    const bool isSocialFriend = player.social && std::ranges::count(socialFriendsUids, player.social->uid) > 0;
    if (isSocialFriend || player.id == ProfileInfo::profileId)
        menu->HideMenuItem("AddRemoveFriends");
    else
        menu->ShowMenuItem("AddRemoveFriends");
    return !ScoresController::Instance || !ScoresController::Instance->friendsScores->CheckIfAlreadyFriends(player.id);
}
