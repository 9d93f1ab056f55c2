#include "game/social/ok/OkMobile.h"

#include "engine/device/Device.h"
#include "engine/objects/Scenes.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/analytics/GAEvent.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/progress/achievements/AchievementsIds.h"
#include "game/services/store/IAPManager.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialNetworkGroup.h"
#include "game/social/networks/SocialSettings.h"
#include "game/social/ok/OdnoklassnikiSettings.h"

using namespace NetworkTools;
using Media = SocialKit::Media;

namespace SocialNetworks {
static constexpr double pauseAfterFailedRefresh = 10;  // seconds

static std::string GroupAddress(const std::string& idOrShortName) {
    return Address("okSite") + "/group/" + idOrShortName;
}

void OkMobile::WhenWoken() {
    Scenes::activeChanged += {this, &OkMobile::ListenToPurchases};
}

// ---- Logging in and out

Routine OkMobile::Start() {
    const bool hasStarted = co_await Kit().Initialize();
    if (hasStarted && IsLoggedIn()) co_return co_await Init();
    InitializationFinished(*this, hasStarted ? SocialInitializationState::Success : SocialInitializationState::Error);
}

void OkMobile::Login() {
    if (!loggingIn.Running()) loggingIn = Run(Authorize());
}

Routine OkMobile::Authorize() {
    if (!(co_await Kit().LogIn({})).Succeeded()) co_return LoginFail();
    co_await Init();
}

Routine OkMobile::Init() {
    // 1. The login fails if the network doesn't say who the player is.
    RefreshToken();
    co_await Until{[this] { return !isTokenRefreshing; }};
    if (!co_await LoadMyInfo()) {
        DT::LogWarning("Odnoklassniki doesn't tell who is logged in");
        co_return LoginFail();
    }

    // 2. What the player lets the game access.
    hasValuableAccessPermission = co_await CheckPermission("VALUABLE_ACCESS");
    co_await CheckPermission("PHOTO_CONTENT");  // spare: nothing uses the answer
    friendsAppUsers.clear();
    allSocialGroups.clear();
    if (hasValuableAccessPermission) {
        co_await GetFriends();
        co_await GetGroupsInfo();
    }

    // 3. The login is reported to the hub.
    player.emplace(Platform(), me->id, me->firstName, me->lastName, me->picture);
    InitializationFinished(*this, SocialInitializationState::Success);
    isLoginCompleted = true;
    LoginSucceed(*this);
    ListenToPurchases();
}

Task<bool> OkMobile::LoadMyInfo() {
    const auto answer = co_await InTime(Kit().CurrentUser());
    if (!answer || !*answer) co_return false;
    me = *answer;
    co_return true;
}

Task<bool> OkMobile::CheckPermission(std::string name) {
    const SocialKit::Arguments arguments = {{"ext_perm", name}};
    co_return FromJson<bool>(Parse((co_await Ask(Kit(), "users.hasAppPermission", arguments)).body)).value_or(false);
}

Routine OkMobile::GetFriends() {
    co_await Ask(Kit(), "friends.get");  // spare: nothing uses the answer
    friendsAppUsers = Texts(Read((co_await Ask(Kit(), "friends.getAppUsers")).body).ValueObjectList("uids"));
}

void OkMobile::Logout() {
    loggingIn.Stop();
    Kit().LogOut();
    isLoginCompleted = false;
    LogoutSucceed();
}

ISocialService::AuthParams OkMobile::GetAuthParams() const {
    AuthParams pairs;
    pairs["odnoklassniki"] = Uid();
    if (const auto token = Kit().AccessToken()) AddProof(pairs, token->text);
    return pairs;
}

// ---- The token

void OkMobile::EachFrame() {
    if (isLoginCompleted && Now::realTime >= nextRefresh) RefreshToken();
}

void OkMobile::RefreshToken() {
    if (!isTokenRefreshing && Kit().IsInitialized() && Kit().IsAccessTokenExpired()) Run(Refresh());
}

Routine OkMobile::Refresh() {
    isTokenRefreshing = true;
    bool isRefreshed = false;
    const Finally end{[&] {
        if (!isRefreshed) nextRefresh = Now::realTime + pauseAfterFailedRefresh;
        isTokenRefreshing = false;
    }};
    const bool isSilent = Kit().IsRefreshTokenValid();
    if (isSilent)
        isRefreshed = (co_await InTime(Kit().RefreshAccessToken())).value_or(false);
    else
        isRefreshed = co_await Kit().RefreshOAuth();  // asks the player, so it has no time limit
    DT::Log("{0} success:{1}", isSilent ? "RefreshAccessToken" : "RefreshOAuth", isRefreshed);
}

// ---- The game's group

Routine OkMobile::GetGroupsInfo() {
    const std::string groupId = OdnoklassnikiSettings::GameGroupId();
    const SocialKit::Arguments arguments = {{"uids", groupId}, {"fields", "uid,name,shortname"}};
    const JsonPrefs group = Read((co_await Ask(Kit(), "group.getInfo", arguments)).body);
    const SocialNetworkGroupInfo info{Platform(), group.ValueString("0/uid"), group.ValueString("0/name"),
                                      GroupAddress(group.ValueString("0/shortname"))};
    const bool isMember = co_await IsMemberOf(groupId, /*logAnswer=*/false);
    allSocialGroups = {Shared<SocialNetworkGroup>::Make(info, isMember, this)};
}

Task<bool> OkMobile::IsMemberOf(std::string groupId, bool logAnswer) {
    const SocialKit::Arguments arguments = {{"uids", Uid()}, {"group_id", groupId}};
    const auto answer = co_await Ask(Kit(), "group.getUserGroupsByIds", arguments);
    if (logAnswer) DT::Log("group.getUserGroupsByIds response: {0}", answer.body);
    co_return IsMemberStatus(Read(answer.body).ValueString("0/status", "UNKNOWN"));
}

void OkMobile::UpdateSocialActivity() {
    if (!HasJoined()) Run(ReportMembership());
}

// Checks the group that the game server names. GameGroupId, from the game's own settings, may be another.
Routine OkMobile::ReportMembership() {
    if (co_await IsMemberOf(GameGroup("ok"), /*logAnswer=*/true)) ReportJoined();
}

void OkMobile::JoinGroup(const std::string&) {
    HelpTools::OpenURL(GroupAddress(OdnoklassnikiSettings::GameGroupId()));
}

// ---- The kit's dialogs

// Only marks in the scene that a dialog is open. The kit draws the dialog itself.
Ref<SceneObject> OkMobile::CreateCanvas() {
    const auto canvas = SceneObject::Create("Canvas");
    Widgets::inputOn = false;  // touches belong to the dialog
    return canvas;
}

Routine OkMobile::HostDialog(Task<SocialKit::Result> dialog, std::string failureKey) {
    const Finally close{[canvas = CreateCanvas()] {
        Widgets::inputOn = true;
        if (canvas) canvas->Destroy();
    }};
    if (!(co_await dialog).error.empty()) TellPlayer(failureKey);
}

void OkMobile::InviteFriend() {
    if (hasValuableAccessPermission) Run(Invite());
}

Routine OkMobile::Invite() {
    const auto dialog = Kit().Invite(Localizer::GetText("textVkInvitation"));  // the same text in all networks
    co_await HostDialog(dialog, "msgInviteFailed");
    if (dialog.Result().Succeeded() && SocialSettings::IsBonusForInviteAvailable())
        ClaimFuelForInvite(GAEvent::Action::GotViaOdnoklassnikiInvitation, /*granted=*/{});
}

void OkMobile::PostNewLevelToWall() {
    const std::string level = std::to_string(ProfileInfo::Level());
    ShowShareDialog(Localizer::GetText("textNewLevel", {level}), "level/" + level);
}

void OkMobile::PostAchievement(AchievementsIds::Id achievement, const std::string& text) {
    ShowShareDialog(text, "achievements/" + ToString(achievement));
}

void OkMobile::ShowShareDialog(const std::string& text, const std::string& pictureMark) {
    const Media application{.kind = Media::Kind::Application,
                            .text = text,
                            .imageUrl = OdnoklassnikiSettings::BaseUrlForPostImages() + pictureMark + ".png",
                            .imageMark = pictureMark,
                            .imageTitle = Device::ProductName(),
                            .actionText = Address("okSite") + "/game/" + Kit().AppId(),
                            .actionMark = " "};  // a blank, because the game has no name for this action
    Run(HostDialog(Kit().Publish({Media{.text = text}, application}), "msgPostFailed"));
}

// Unlike a link to a picture, a photo needs the player's permission.
void OkMobile::ShowShareDialog(const std::string& text, const Image& picture) {
    if (!hasValuableAccessPermission) return;
    Run(HostDialog(Kit().Publish({Media{.text = text}, Media{.kind = Media::Kind::Photo, .photo = picture}}), "msgPostFailed"));
}

// ---- Purchases, which are reported to the network

void OkMobile::ListenToPurchases() {
    if (!IsLoggedIn() || !GameData::IsHangarScene() || !IAPManager::Instance) return;
    IAPManager::Instance->OnPurchasedEvent -= {this, &OkMobile::HandlePurchase};
    IAPManager::Instance->OnPurchasedEvent += {this, &OkMobile::HandlePurchase};
}

void OkMobile::HandlePurchase(const IAPPayment& payment) {
    // Some stores put the order into the receipt as a string of JSON.
    const JsonPrefs receipt = Read(payment.receipt);
    std::string orderId = receipt.ValueString("json/orderId");
    if (orderId.empty()) orderId = Read(receipt.ValueString("json")).ValueString("orderId");
    if (orderId.empty()) return DT::Log("Exception thrown:the receipt names no order");
    Run(ReportPayment(
        {{"trx_id", orderId}, {"amount", payment.product.localizedPriceString}, {"currency", payment.product.isoCurrencyCode}}));
}

Routine OkMobile::ReportPayment(SocialKit::Arguments arguments) {
    for (const auto& [key, value] : arguments) DT::Log("{0} = {1}", key, value);
    const auto answer = co_await Ask(Kit(), "sdk.reportPayment", arguments);
    DT::Log("sdk.reportPayment response: {0}", answer.body);
}
}
