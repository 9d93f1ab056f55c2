/*
 * Runs the player's VK session. Each login event starts Init, which loads the player, the friends
 * who play, the friends to invite and the communities one after another, and only then reports the
 * login. The later steps rely on `me`, so it is loaded first. A failed web call reads as an empty
 * answer, so it leaves a list empty and doesn't stop the login, unless the player is missing.
 * Posts go straight to VKSdk's share dialog and load nothing.
 */
#include "game/social/vk/VkMobile.h"

#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/progress/achievements/AchievementsIds.h"
#include "game/social/friends/FriendInviteListController.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialNetworkGroup.h"
#include "game/social/vk/VKSdk.h"
#include "game/social/vk/VkApi.h"
#include "game/social/vk/VkSettings.h"

using namespace NetworkTools;
using namespace Vkontakte;

std::vector<VkUser> VkMobile::friends_to_invite;

namespace {
// A failed call reads as empty.
Task<JsonPrefs> Answer(VkRequest request) {
    co_return Read((co_await request.Start()).value_or(""));
}

// Elements without an "id" are dropped, so each user returned can be addressed in a later call.
// The names and the picture may still be empty.
std::vector<VkUser> UsersOf(const Json& list) {
    std::vector<VkUser> users;
    for (const Json& element : list)
        if (const JsonPrefs user(element); !user.ValueString("id").empty())
            users.push_back(
                {user.ValueString("id"), user.ValueString("first_name"), user.ValueString("last_name"), user.ValueString("photo_50")});
    return users;
}

// The edition's name, without the flag of the store that sells this build, and the address of its page.
VKSdk::Attachment GameAttachment() {
    // With the app id "123" the link ends in "/app123".
    return {ToString(GameData::ClearGameFlags(GameData::CurrentGame)), Address("vkSite") + "/app" + VkSettings::MobileAppId()};
}

// Looks up the photo's id under the key in the given options. A key without an id only writes a
// log line, and no dialog opens.
void ShareStoredPhoto(const std::string& text, const Json& photoIds, const std::string& key) {
    const std::string photoId = JsonPrefs(photoIds).ValueString(key);
    if (photoId.empty()) return DT::Log("The options have no VK image '{0}'", key);
    VKSdk::ShowShareDialog(text, photoId, GameAttachment());
}
}

// The handlers are added before initialize and before any login can start. If the SDK is already
// logged in at this point, no LoginSucceed need follow, so the loading is started directly.
void VkMobile::BeforeFirstFrame() {
    VKSdk::InitializationFinished() += {this, [this] { InitializationFinished(*this, SocialInitializationState::Success); }};
    VKSdk::LoginSucceed() += {this, &VkMobile::StartInit};
    VKSdk::LoginFail() += {this, [this] { LoginFail(); }};
    VKSdk::initialize(VkSettings::MobileAppId());
    if (IsLoggedIn()) StartInit();
}

// ---- Logging in and out

bool VkMobile::IsLoggedIn() const {
    return VKSdk::isLoggedIn();
}

bool VkMobile::IsInitialized() const {
    return VKSdk::isInitialized();
}

void VkMobile::Login() {
    VKSdk::login();
}

// The logout is reported here rather than by the SDK's event, which the simulated SDK (VkontakteEditor) doesn't raise.
void VkMobile::Logout() {
    // This must come before `me` is reset. Init and GetFriendsAppUsers read through `me` after
    // their awaits, and an Init left running could report a login after the logout.
    loggingIn.Stop();
    VKSdk::logout();
    me.reset();
    LogoutSucceed();
}

void VkMobile::StartInit() {
    // A second login event restarts the loading. Without the stop, two runs would fill the same
    // lists and report the login twice.
    loggingIn.Stop();
    loggingIn = Run(Init());
}

Routine VkMobile::Init() {
    // If `me` is null, the player's VK id is unknown and the game server couldn't link the profile. So this counts as a failed login.
    co_await LoadMyInfo();
    if (!me) {
        DT::LogError("[VKMobile]  is null");
        co_return LoginFail();
    }
    co_await GetFriendsAppUsers();
    co_await GetFriendForInviteList();
    co_await GetGroupsInfo();
    // Set before LoginSucceed, so that whoever handles the event finds the player and the lists in
    // place.
    player.emplace(Platform(), me->Id, me->FirstName, me->LastName, me->AvatarUrl);
    LoginSucceed(*this);
}

Routine VkMobile::LoadMyInfo() {
    const VkRequest request = VkApi::users().get({{"fields", "photo_50,city,verified"}});
    const JsonPrefs answer = co_await Answer(request);
    // The request names no "user_ids", so VK answers with the owner of the access token, and the
    // first element is the player. An answer without users assigns nothing.
    if (const auto users = UsersOf(answer.ValueObjectList("response")); !users.empty()) me = users.front();
}

Routine VkMobile::GetFriendsAppUsers() {
    friendsAppUsers.clear();
    const auto ids = Texts((co_await Answer(VkApi::friends().getAppUsers())).ValueObjectList("response"));
    // Without ids there is nobody to look up. The list then stays empty, and the player isn't
    // added to it either.
    if (ids.empty()) co_return;

    const VkRequest request = VkApi::users().get({{"user_ids", Joined(ids)}, {"fields", "photo_50, last_name, first_name"}});
    const JsonPrefs answer = co_await Answer(request);
    friendsAppUsers = Texts(answer.ValueObjectList("response"), "id");  // only those that VK can describe
    friendsAppUsers.push_back(me->Id);                                  // the board of friends shows the player, too
}

Routine VkMobile::GetFriendForInviteList() {
    // Cleared before the request, so the invitation page can't show the previous list while the
    // new one loads.
    friends_to_invite.clear();
    const VkRequest request =
        VkApi::apps().getFriendsList({{"fields", "photo_50"}, {"extended", "1"}, {"count", "500"}, {"type", "invite"}});
    const JsonPrefs answer = co_await Answer(request);
    friends_to_invite = UsersOf(answer.ValueObjectList("response/items"));
}

// Without a player the result is empty. Otherwise it holds the VK id and whatever AddProof derives
// from the token.
ISocialService::AuthParams VkMobile::GetAuthParams() const {
    AuthParams pairs;
    if (!me) return pairs;
    pairs["vkontakte"] = me->Id;
    AddProof(pairs, VKSdk::getAccessToken());
    return pairs;
}

// ---- Communities

Routine VkMobile::GetGroupsInfo() {
    const std::string ids = Joined({VkSettings::GameGroupId(), VkSettings::VkGamingGroupId()});
    const VkRequest request = VkApi::groups().getById({{"group_ids", ids}});
    const JsonPrefs answer = co_await Answer(request);
    // Cleared only once the answer is here, so the former groups stay visible during the request.
    // After a failed call the list is empty.
    allSocialGroups.clear();
    for (const Json& element : answer.ValueObjectList("response")) {
        const JsonPrefs group(element);
        const SocialNetworkGroupInfo info{Platform(), group.ValueString("id"), group.ValueString("name"),
                                          Address("vkSite") + "/" + group.ValueString("screen_name")};
        allSocialGroups.push_back(Shared<SocialNetworkGroup>::Make(info, group.ValueBool("is_member"), this));
    }
}

void VkMobile::UpdateSocialActivity() {
    // Once HasJoined is true, no further request is sent.
    if (!HasJoined()) Run(ReportMembership());
}

Routine VkMobile::ReportMembership() {
    const VkRequest request = VkApi::groups().getById({{"group_ids", VkSettings::GameGroupId()}});
    // Start is awaited directly rather than through Answer, so that a failed call can be told from
    // an answer and ends here quietly.
    const auto text = co_await request.Start();
    if (!text) co_return;
    DT::LogError("UpdateSocialActivity{0}", *text);  // logs the plain answer, although as an error
    // One group was asked for, so its entry is element 0 of "response".
    if (Read(*text).ValueBool("response/0/is_member")) ReportJoined();
}

// The id is taken by value because the coroutine goes on after JoinGroup has returned, when a
// reference to the caller's string might no longer be valid.
Routine VkMobile::Join(std::string groupId) {
    const VkRequest request = VkApi::groups().join({{"group_id", groupId}});
    const JsonPrefs answer = co_await Answer(request);
    // A VK error has no "response", so it counts as a failed join, as does a call that got no
    // answer.
    answer.ValueBool("response") ? GroupJoined(groupId) : GroupJoinErrorOccured();
}

// ---- Posts and invitations

void VkMobile::PostNewLevelToWall() {
    const int level = ProfileInfo::Level();
    // At level 12 the key is "11".
    const std::string place = std::to_string(level - 1);  // the index of this level's picture in the list
    ShareStoredPhoto(Localizer::GetText("textNewLevel", {std::to_string(level)}), GameData::vkImagesLevels, place);
}

void VkMobile::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    ShareStoredPhoto(text, GameData::vkImagesAchievements, ToString(achievement));
}

void VkMobile::Post(const std::string& text, const Image& picture) {
    VKSdk::ShowShareDialog(text, picture, GameAttachment());
}

void VkMobile::InviteFriend() {
    // The list is filled before the page opens. If the controller doesn't exist, the page is
    // opened all the same.
    if (FriendInviteListController::Instance) FriendInviteListController::Instance->Fill();
    GUIPager::SetActivePage("VkFriendInvitation");
}
