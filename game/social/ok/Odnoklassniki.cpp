#include "game/social/ok/Odnoklassniki.h"

#include "game/foundation/tools/Format.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/analytics/GAEvent.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpResponse.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialSettings.h"
#include "game/social/networks/WebTools.h"
#include "game/social/ok/OdnoklassnikiSettings.h"

using namespace NetworkTools;
using WebTools::LogToConsole;

void OdnoklassnikiWebGLPlayerAPI::WhenWoken() {
    ToldPageService::WhenWoken();
    Listen("APIMethodCallback", {this, &OdnoklassnikiWebGLPlayerAPI::APIMethodCallback});
    Listen("JSMethodCallback", {this, &OdnoklassnikiWebGLPlayerAPI::JSMethodCallback});
    Listen("PublishCallback", {this, &OdnoklassnikiWebGLPlayerAPI::PublishCallback});
}

void OdnoklassnikiWebGLPlayerAPI::APIMethodCallback(const std::string& text) {
    LogToConsole("APIMethodCallback: " + text);
}

void OdnoklassnikiWebGLPlayerAPI::JSMethodCallback(const std::string& text) {
    LogToConsole("JSMethodCallback: " + text);
}

void OdnoklassnikiWebGLPlayerAPI::PublishCallback(const std::string& text) {
    LogToConsole("PublishCallback: " + text);
}

namespace SocialNetworks {
// The page may send an object inside quotes, without escaping it.
static std::string Unwrapped(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const bool wraps = text[i] == '"' && (text[i + 1] == '{' || (i > 0 && text[i - 1] == '}'));
        if (!wraps) plain += text[i];
    }
    return plain;
}

void Odnoklassniki::WhenWoken() {
    OdnoklassnikiWebGLPlayerAPI::WhenWoken();
    Listen("FriendInviteCallback", {this, &Odnoklassniki::FriendInviteCallback});
}

// ---- Who the player is

void Odnoklassniki::TakeProfile(const Json& profile) {
    if (profile.is_object() && profile.contains("data")) profile_info = profile["data"].is_object() ? profile["data"] : Json::object();
}

ISocialService::AuthParams Odnoklassniki::GetAuthParams() const {
    AuthParams pairs;
    pairs["odnoklassniki"] = UserId();
    pairs["session_key"] = SessionKey();
    pairs["signature"] = AuthSig();
    return pairs;
}

// ---- The network's API

Task<std::string> Odnoklassniki::CallByCallbackAndParams(const Json& parameters) {
    LogToConsole(Format("{0}({1}, {2});", "CallByCallbackAndParams", ToJsonString(parameters), "callback"));
    return AskPage("CallByCallbackAndParams", {ToJsonString(parameters)});
}

Task<std::optional<Json>> Odnoklassniki::GetUserInfo(std::vector<std::string> userIds, std::vector<std::string> fields) {
    const Json call = {{"method", "users.getInfo"}, {"uids", Joined(userIds)}, {"fields", Joined(fields)}};
    const std::string text = co_await CallByCallbackAndParams(call);
    LogToConsole(Format("{0} {1} action: {2}", "GetUserInfo", "CallByCallbackAndParams", text));

    const JsonPrefs answer = Read(text);
    if (answer.ValueString("status") != "ok") {
        LogToConsole("GetUserInfo error: " + answer.ValueString("error"));
        co_return std::nullopt;
    }
    for (const Json& user : answer.ValueObjectList("data")) LogToConsole(ToJsonString(user));
    co_return std::optional<Json>(std::in_place, answer.ValueObjectList("data"));
}

Task<bool> Odnoklassniki::CheckGroupMembership() {
    const Json call = {{"method", "group.getUserGroupsByIds"}, {"uids", UserId()}, {"group_id", GameGroup("ok")}};
    co_return IsMemberStatus(Read(co_await CallByCallbackAndParams(call)).ValueString("data/0/status", "UNKNOWN"));
}

void Odnoklassniki::UpdateSocialActivity() {
    if (!HasJoined()) Run(ReportMembership());
}

Routine Odnoklassniki::ReportMembership() {
    if (co_await CheckGroupMembership()) ReportJoined();
}

// ---- Posts

void Odnoklassniki::PostNewLevelToWall() {
    CallPage("Post", {Localizer::GetText("textNewLevel", {std::to_string(ProfileInfo::Level())})});
}

Routine Odnoklassniki::PostPicture(std::string text, Image picture) {
    const Upload upload = co_await UploadImage(std::move(picture));
    upload.picture.empty() ? TellOfFailedPost(upload.error) : CallPage("Post", {text, upload.picture});
}

Task<PageService::Upload> Odnoklassniki::UploadImage(Image picture) {
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    const Json call = {{"method", "photosV2.getUploadUrl"}, {"aid", "other"}};
    const std::string uploadUrl = Read(Unwrapped(co_await CallByCallbackAndParams(call))).ValueString("data/upload_url");

    std::string token;
    if (!uploadUrl.empty()) {
        const auto response = co_await SendPicture("/upload/ok/wall", std::move(picture), uploadUrl);
        if (!response->HaveErrors)
            for (const Json& photo : response->Prefs.ValueObjectDict("photos"))
                token = JsonPrefs(photo).ValueString("token");  // there is only one
    }
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    co_return Upload{token, token.empty() ? "Error uploading photo" : ""};
}

// ---- Messages from the page

void Odnoklassniki::FriendInviteCallback(const std::string& text) {
    LogToConsole("FriendInviteCallback parameters: " + text);
    const std::string result = Read(text).ValueString("result");
    if (result.empty() || result == "cancel") return LogToConsole("Error while friends invite");
    if (!SocialSettings::IsBonusForInviteAvailable()) return;
    ClaimFuelForInvite(GAEvent::Action::GotViaOdnoklassnikiInvitation,
                       {this, [] { LogToConsole(Format("Fuel inreased by {0}", GameData::fuelForInvite)); }});
}

void Odnoklassniki::APIMethodCallback(const std::string& text) {
    LogToConsole("OKAPIExample APICALLBACK: " + text);
}

void Odnoklassniki::JSMethodCallback(const std::string& text) {
    LogToConsole("JSMethodCallback parameters: " + text);
    const JsonPrefs message = Read(text);
    if (message.ValueString("method") != "showPayment" || !message.Contains("result")) return;
    LogToConsole("Payment response received");
    if (message.ValueString("result") == "ok") ProfileInfo::SaveToServer();  // the answer may contain a newer profile
}
}
