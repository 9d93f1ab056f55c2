#include "game/social/vk/VKManager.h"

#include <sstream>

#include "engine/objects/Scenes.h"
#include "engine/platform/HostPage.h"
#include "game/link/analytics/GAEvent.h"
#include "game/link/requests/HttpResponse.h"
#include "game/options/GameData.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialSettings.h"
#include "game/social/networks/WebTools.h"

using namespace NetworkTools;

std::optional<VKData> VKManager::MyData;

void VKManager::WhenWoken() {
    Instance = this;
    PageService::WhenWoken();
    Scenes::activeChanged += {this, &VKManager::OnActiveSceneChanged};
    Listen("FriendInviteCallback", {this, &VKManager::FriendInviteCallback});
    Listen("GiveMoney", {this, &VKManager::GiveMoney});
    Listen("OnOrderCancelFail", {this, &VKManager::OnOrderCancelFail});
}

// ---- Who the player is

Routine VKManager::Init() {
    if (!GetUrlVars() || !url_vars.contains("viewer_id")) co_return LoginFail();
    MyData = co_await GetUserInfo(UserId());
    co_await GetFriendsList();
    LoginSucceed(*this);
}

bool VKManager::GetUrlVars() {
    Protocol = HostPage::Current().Address().starts_with("https") ? "https" : "http";
    std::istringstream query(WebTools::GetUrlVars());
    bool isWhole = true;
    for (std::string piece; std::getline(query, piece, '&');) {
        const size_t sign = piece.find('=');
        isWhole = sign != piece.npos;
        if (!isWhole) break;
        const std::string value = piece.substr(sign + 1);
        url_vars[piece.substr(0, sign)] = value.substr(0, value.find('='));  // what follows a second "=" is dropped
    }
    KeepOutOfLog(AuthKey());
    KeepOutOfLog(AccessToken());
    return isWhole;
}

std::string VKManager::UrlVar(const std::string& name) const {
    const auto found = url_vars.find(name);
    return found == url_vars.end() ? "" : found->second;
}

std::string VKManager::AvatarUrl() const {
    constexpr std::string_view plain = "http://";
    if (!MyData) return {};
    return MyData->Photo.starts_with(plain) ? "https://" + MyData->Photo.substr(plain.size()) : MyData->Photo;
}

ISocialService::AuthParams VKManager::GetAuthParams() const {
    AuthParams pairs;
    pairs["vkontakte"] = UserId();
    pairs["api_id"] = API_id();
    pairs["signature"] = AuthKey();
    return pairs;
}

// ---- The network's API

Task<JsonPrefs> VKManager::VKApiCall(std::string method, Json parameters) {
    const std::vector<std::string> arguments = {method, ToJsonString(parameters)};
    co_return Read(co_await AskPage("VKApiCall", arguments));
}

Task<VKData> VKManager::GetUserInfo(std::string viewerId) {
    const Json parameters = {{"user_ids", viewerId}, {"fields", "first_name, photo, last_name"}};
    const JsonPrefs answer = co_await VKApiCall("users.get", parameters);
    co_return VKData{answer.ValueString("response/0/uid"), answer.ValueString("response/0/first_name"),
                     answer.ValueString("response/0/last_name"), answer.ValueString("response/0/photo")};
}

void VKManager::OnActiveSceneChanged() {
    if (GameData::IsHangarScene()) Run(GetFriendsList());
}

Routine VKManager::GetFriendsList() {
    friendsAppUsers = Texts((co_await VKApiCall("friends.getAppUsers")).ValueObjectList("response"));
    friendsAppUsers.push_back(UserId());  // the board of friends shows the player, too
}

Task<int> VKManager::GetFriendsAppUsersCount() {
    co_return int((co_await VKApiCall("friends.getAppUsers")).ValueObjectList("response").size());
}

Task<bool> VKManager::CheckPermissions(int mask) {
    co_return ((co_await VKApiCall("account.getAppPermissions")).ValueInt("response") & mask) == mask;
}

Task<bool> VKManager::CheckGroupMembership() {
    const Json parameters = {{"user_id", UserId()}, {"group_id", GameGroup("vk")}};
    co_return (co_await VKApiCall("groups.isMember", parameters)).ValueBool("response");
}

void VKManager::FriendInviteCallback() {
    if (SocialSettings::IsBonusForInviteAvailable()) ClaimFuelForInvite(GAEvent::Action::GotViaVKWebGLInvitation, /*granted=*/{});
}

// ---- Posts

Routine VKManager::PostToWall(std::string text, Image picture) {
    const Upload upload = co_await UploadImage(std::move(picture));
    if (upload.picture.empty()) co_return TellOfFailedPost(upload.error);
    CallPage("Post", {text, Read(upload.picture).ValueString("response/0/id")});
}

Task<PageService::Upload> VKManager::UploadImage(Image picture) {
    const Upload failure{.error = "Error uploading photo"};
    const std::string uploadUrl = co_await GetUploadUrl();
    if (uploadUrl.empty()) co_return failure;

    WebTools::LogToConsole("Upload, uploadUrl: " + uploadUrl);
    const auto response = co_await SendPicture("/upload/vk/wall", std::move(picture), uploadUrl);
    if (response->HaveErrors || !Alive()) co_return failure;
    WebTools::LogToConsole("Upload, response: " + response->text);
    if (response->Prefs.ValueString("photo").empty()) co_return failure;

    const JsonPrefs photoJson = co_await CommitUpload(response->Prefs);
    co_return photoJson.Contains("response") ? Upload{ToJsonString(*photoJson.GetDataAsDictionary())} : failure;
}

Task<std::string> VKManager::GetUploadUrl() {
    const Json parameters = {{"access_token", AccessToken()}};
    co_return (co_await VKApiCall("photos.getWallUploadServer", parameters)).ValueString("response/upload_url");
}

Task<JsonPrefs> VKManager::CommitUpload(JsonPrefs uploadResponse) {
    Json parameters;
    for (const char* key : {"server", "photo", "hash"}) parameters[key] = uploadResponse.ValueString(key);
    parameters["access_token"] = AccessToken();
    return VKApiCall("photos.saveWallPhoto", parameters);
}
