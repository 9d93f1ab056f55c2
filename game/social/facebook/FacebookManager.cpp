#include "game/social/facebook/FacebookManager.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/device/Preferences.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/social/accounts/LinkReward.h"
#include "game/social/facebook/Facebook.h"
#include "game/social/facebook/FbLoginButton.h"
#include "game/social/friends/FriendsManager.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(FacebookManager, Component, loginButton, OnFacebookButtonClicked)

using namespace NetworkTools;

namespace {
constexpr const char* autologinKey = "facebookAutologin";

SocialKit& Kit() {
    return SocialNetworks::Facebook::Kit();
}

std::vector<FacebookManager::FacebookPermission> PermissionsOf(const JsonPrefs& answer) {
    std::vector<FacebookManager::FacebookPermission> permissions;
    for (const Json& one : answer.ValueObjectList("data"))
        permissions.push_back({JsonPrefs(one).ValueString("permission"), JsonPrefs(one).ValueString("status")});
    return permissions;
}

// "to" is a list, or comma-separated text.
bool NamesAnybody(const Json& to) {
    return to.is_string() ? to.get<std::string>().find_first_not_of(',') != std::string::npos : to.is_array() && !to.empty();
}

void LogFuel() {
    DT::Log("Fuel inreased by {0} for friends invite", GameData::fuelForInvite);
}

Task<> Invite() {
    const auto result = co_await Kit().Invite(Localizer::GetText("textVkInvitation"));  // the same text in all networks
    if (!result.error.empty()) {
        DT::LogWarning("Error while friends invite: {0}", result.error);
        co_return TellPlayer("msgInviteFailed");
    }
    const JsonPrefs answer = Read(result.body);
    const Json* to = answer.Value("to");
    if (!to) co_return DT::Log("Key 'to' not found in answer");
    if (!NamesAnybody(*to)) co_return DT::Log("No one friend invited, cancel");
    if (FacebookManager::IsBonusForInviteAvailable()) ClaimFuelForInvite(GAEvent::Action::GotViaFacebookInvitation, &LogFuel);
}

Task<> ShareGame() {
    const JsonPrefs fb_namespaces = SettingsAsset("FacebookNamespaces");
    const std::string edition = ToString(GameData::ClearGameFlags(GameData::CurrentGame));
    const auto result = co_await Kit().ShareLink(Address("facebookApps") + "/" + fb_namespaces.ValueString(edition));
    if (!result.error.empty()) TellPlayer("msgPostFailed");
    if (!result.Succeeded()) co_return DT::Log("ShareLink Error: {0}", result.error);
    const std::string postId = Read(result.body).ValueString("post_id");
    DT::Log("{0}", postId.empty() ? "ShareLink success!" : postId);
}
}

// ---- Who is logged in

std::string FacebookManager::UserId() {
    const auto token = Kit().AccessToken();
    return token ? token->userId : "";
}

std::string FacebookManager::AvatarUrl() {
    return UserId().empty() ? "" : Address("facebookGraph") + "/" + UserId() + "/picture?type=square";
}

bool FacebookManager::IsBonusForInviteAvailable() {
    return ProfileInfo::isFuelForInviteAvailable;
}

void FacebookManager::Autologin(bool on) {
    Preferences::SetInt(autologinKey, on);
    Preferences::Flush();
}

// ---- The start: it needs both the kit and the hangar

void FacebookManager::WhenWoken() {
    constexpr int beforeMostOthers = 1;
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &FacebookManager::StartInit, beforeMostOthers);
    // Linking any network earns the reward, not only Facebook.
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &FacebookManager::ShowReward);
    Instance = this;
}

void FacebookManager::BeforeFirstFrame() {
    if (loginButton && loginButton->lFbRewardMoney) ShowLinkReward(loginButton->lFbRewardMoney, loginButton->moneyIcon);
    if (!m_isInitialized) ShowButton(false);
    if (const auto hub = SocialSettings::Instance())
        hub->LoginSucceed += {this, [this] { ShowButton(m_isInitialized && !Kit().IsLoggedIn()); }};
    Run(StartKit());
}

Routine FacebookManager::StartKit() {
    if (!Kit().IsInitialized()) co_await Kit().Initialize();
    Initialize();
}

void FacebookManager::StartInit() {
    m_hangarInitialized = true;
    Initialize();
}

void FacebookManager::WebPlatformDefined() {
    if (SocialSettings::PlatformFacebook()) Initialize();
}

void FacebookManager::Initialize() {
    if (m_isInitialized) return;
    if (!m_hangarInitialized) Dispatcher::Send(EventId::AfterFacebookInitialized);  // the kit was ready first; spare: nothing handles it
    if (!m_hangarInitialized || !Kit().IsInitialized() || !HangarVisit::current) return;
    m_isInitialized = true;
    Kit().ActivateApp();

    ShowReward();
    ShowButton(true);

    if (Kit().IsLoggedIn()) {
        OnLoggedIn();
    } else if (ProfileInfo::isSocialActivated && !SocialSettings::IsLoggedIn() && Preferences::GetInt(autologinKey)) {
        // The player has linked a network before, but isn't logged in to any now.
        ShowButton(false);
        loggingIn = Run(LogIn(/*isAsked=*/false));
    }
}

void FacebookManager::ShowReward() {
    if (loginButton) loginButton->isActivateMode(!ProfileInfo::isSocialActivated && IsAny(GameData::socialActivationReward));
}

void FacebookManager::ShowButton(bool shown) {
    if (loginButton) loginButton->object.Active(shown);
}

// ---- Logging in

void FacebookManager::OnFacebookButtonClicked() {
    if (!Kit().IsLoggedIn() && !loggingIn.Running()) loggingIn = Run(LogIn(/*isAsked=*/true));
}

Routine FacebookManager::LogIn(bool isAsked) {
    const std::vector<std::string> permissions = {"public_profile", "email", "user_friends", "user_likes"};
    LoginCallback(co_await Kit().LogIn(permissions), isAsked);
}

void FacebookManager::LoginCallback(const SocialKit::Result& result, bool isAsked) {
    if (!HangarVisit::current) return;
    if (!result.error.empty()) {
        DT::LogError("Facebook login error: {0}", result.error);
        ShowButton(true);
        if (isAsked) TellPlayer("msgLoginFailed");
        return;
    }

    const bool isLoggedIn = Kit().IsLoggedIn();
    Autologin(isLoggedIn);
    isLoggedIn ? OnLoggedIn() : ShowButton(true);
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(GAEvent::Category::FacebookIntegration)
                                         .SetParameter(isLoggedIn ? GAEvent::Action::Succeed : GAEvent::Action::Cancelled)
                                         .SetParameter(GAEvent::Label::PlayerLevel)
                                         .SetValue(ProfileInfo::Level()));

    // Only the hub's service can prove the login to the game server, which then pays the reward that the button promises.
    const auto hub = SocialSettings::Instance();
    if (const auto service = hub ? hub->object.Get<SocialNetworks::Facebook>() : nullptr; service && isLoggedIn) service->TakeOverLogin();
}

void FacebookManager::OnLoggedIn() {
    ShowButton(false);
    const bool isFirstLogin = !ProfileInfo::isSocialActivated;
    if (isFirstLogin) Autologin(true);  // the kit may have been logged in from the start, without LoginCallback
    if (std::exchange(ProfileInfo::fbUserId, UserId()) != UserId()) ProfileInfo::SaveToServer();
    Run(CheckPermissions());
    Run(LoadFriends());
}

// ---- Permissions

Task<bool> FacebookManager::CheckPermission(FacebookPermission wanted) {
    const auto result = co_await Ask(Kit(), "me/permissions");
    DT::Log("{0}", result.body);
    co_return std::ranges::count(PermissionsOf(Read(result.body)), wanted) > 0;
}

Routine FacebookManager::CheckPermissions() {
    const auto result = co_await Ask(Kit(), "/me/permissions");
    const JsonPrefs answer = Read(result.body);
    if (!result.error.empty()) {
        DT::LogError("Facebook: Get permissions failed: {0}", result.error);
        if (answer.ValueString("error/type") == "OAuthException") LogOutOfKit("Facebook: API request error. Logout.");
        co_return;
    }
    const auto token = Kit().AccessToken();
    if (!token || !answer.ValueObjectList("data", nullptr)) co_return;

    std::vector<std::string> needed = {"user_friends"};
    if (std::ranges::count(token->permissions, "publish_actions")) needed.push_back("publish_actions");
    for (const std::string& name : needed)
        if (!std::ranges::count(PermissionsOf(answer), FacebookPermission{name, "granted"}))
            co_return LogOutOfKit("Facebook: Some permissins (" + name + ") was revoked. Logout.");
}

void FacebookManager::LogOutOfKit(const std::string& warning) {
    DT::LogWarning("{0}", warning);
    Kit().LogOut();
    ShowButton(true);
}

// ---- Friends and posts

bool FacebookManager::IsReadyOrLogsIn() {
    if (!Kit().IsInitialized()) return false;
    if (Kit().IsLoggedIn()) return true;
    if (Instance) Instance->OnFacebookButtonClicked();
    return false;
}

void FacebookManager::FriendsInviteRequest() {
    if (IsReadyOrLogsIn()) Invite();
}

void FacebookManager::Post(const std::string&, const Image&) {
    if (IsReadyOrLogsIn()) ShareGame();
}

std::vector<std::string> FacebookManager::GetFriendsAppUsersIds() {
    Run(LoadFriends());
    return friends;
}

Routine FacebookManager::LoadFriends() {
    const auto result = co_await Ask(Kit(), "/me/friends");
    if (!result.error.empty()) co_return DT::Log("Facebook: getting friends failed: {0}", result.error);
    const auto loaded = Texts(Read(result.body).ValueObjectList("data"), "id");

    // FriendsManager may have asked for the friends before they were known.
    if (std::exchange(friends, loaded) != loaded && FriendsManager::Instance) FriendsManager::Instance->TakeSocialFriends();
}
