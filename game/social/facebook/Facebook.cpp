#include "game/social/facebook/Facebook.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/options/GameData.h"
#include "game/social/facebook/FacebookManager.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialNetworkGroup.h"

using namespace NetworkTools;

namespace SocialNetworks {
static const std::vector<std::string> requiredPermissions = {"public_profile", "email", "user_friends"};

static std::string PageAddress(const std::string& pageId) {
    return Address("facebookSite") + "/" + pageId;
}

Facebook::PaymentResult::PaymentResult(const SocialKit::Result& answer, std::string itemId) : data(answer.body), itemId(std::move(itemId)) {
    const Json payment = Parse(answer.body);
    if (!answer.error.empty())
        DT::LogError("Facebook payment response error: {0}", answer.error);
    else if (!payment.is_object())
        DT::LogError("Facebook payment response error: JSON deserialize result is null");
    else if (payment.contains("payment_id") && payment.contains("signed_request"))
        code = 0;
}

// ---- Logging in and out

Routine Facebook::Start() {
    if (!Kit().IsInitialized()) co_await Kit().Initialize();
    InitializationFinished(*this, IsInitialized() ? SocialInitializationState::Success : SocialInitializationState::Error);

    // A stored login is valid until the user withdraws a permission.
    const auto token = Kit().AccessToken();
    if (!token) co_return;
    const auto isGranted = [&](const std::string& name) { return std::ranges::count(token->permissions, name) > 0; };
    std::ranges::all_of(requiredPermissions, isGranted) ? TakeOverLogin() : Login();
}

void Facebook::Login() {
    if (!loggingIn.Running()) loggingIn = Run(AskToLogIn());
}

void Facebook::TakeOverLogin() {
    if (!loggingIn.Running()) loggingIn = Run(CompleteLogin());
}

Routine Facebook::AskToLogIn() {
    co_await Kit().LogIn(requiredPermissions);
    co_await CompleteLogin();
}

Routine Facebook::CompleteLogin() {
    if (!IsLoggedIn()) {
        LoginFail();
        co_return DT::LogWarning("Not logged in Facebook!!!");
    }

    // 1. Who is logged in.
    const auto answer = co_await Ask(Kit(), "/me?fields=first_name,last_name");
    const JsonPrefs me = Read(answer.body);
    if (!answer.Succeeded() || !me.GetDataAsDictionary() || !IsLoggedIn()) {
        DT::LogWarning("Facebook doesn't tell who is logged in: {0}", answer.error);
        co_return LoginFail();
    }
    player.emplace(Platform(), Uid(), me.ValueString("first_name"), me.ValueString("last_name"), AvatarUrl());

    // 2. The game's page. Its id comes with the game server's options, which are already loaded in the hangar.
    if (GameData::IsHangarScene()) {
        co_await CheckAppPage();
    } else {
        Dispatcher::Unsubscribe(EventId::ServerDataReceived, this, &Facebook::CheckAppPage);  // left by an earlier login
        Dispatcher::Subscribe(EventId::ServerDataReceived, this, &Facebook::CheckAppPage);
    }
    LoginSucceed(*this);
}

void Facebook::Logout() {
    loggingIn.Stop();
    Kit().LogOut();
    FacebookManager::Autologin(false);
    LogoutSucceed();
}

std::string Facebook::Uid() const {
    return FacebookManager::UserId();
}

std::string Facebook::AvatarUrl() const {
    return FacebookManager::AvatarUrl();
}

ISocialService::AuthParams Facebook::GetAuthParams() const {
    AuthParams pairs;
    pairs["facebook"] = Uid();
    pairs["fbApp"] = Kit().AppId();
    if (const auto token = Kit().AccessToken()) AddProof(pairs, token->text);
    return pairs;
}

// ---- What FacebookManager does

void Facebook::InviteFriend() {
    FacebookManager::FriendsInviteRequest();
}

void Facebook::Post(const std::string& text, const Image& picture) {
    FacebookManager::Post(text, picture);
}

std::vector<std::string> Facebook::GetFriendsAppUsersIds() {
    return FacebookManager::Instance ? FacebookManager::Instance->GetFriendsAppUsersIds() : std::vector<std::string>();
}

// ---- The game's page

Task<bool> Facebook::CheckAppPage() {
    const std::string pageId = GameGroup("fb");
    if (pageId.empty() || !IsLoggedIn()) co_return false;

    const bool likes = !Read((co_await Ask(Kit(), "/me/likes/" + pageId)).body).ValueObjectList("data").empty();
    if (!Alive()) co_return likes;
    const SocialNetworkGroupInfo info{Platform(), pageId, Device::ProductName() + " App Page", PageAddress(pageId)};
    allSocialGroups = {Shared<SocialNetworkGroup>::Make(info, likes, this)};
    co_return likes;
}

// The network doesn't report whether the player then likes the page, so leaving the game for it counts as joining.
void Facebook::JoinGroup(const std::string& pageId) {
    isAppPageOpened = true;
    HelpTools::OpenURL(PageAddress(pageId));
}

void Facebook::WhenFocused(bool focused) {
    if (!focused && std::exchange(isAppPageOpened, false)) UpdateSocialActivity();
}

// This doesn't ask the network. SocialSettings also calls it in every hangar, so every logged-in player counts as a member.
void Facebook::UpdateSocialActivity() {
    const std::string pageId = GameGroup("fb");
    if (pageId.empty()) return;
    GroupJoined(pageId);  // updates the screens
    ReportJoined();       // tells the game server
}
}
