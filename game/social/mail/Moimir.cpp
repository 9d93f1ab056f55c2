/*
 * Connects the game to the network's script in the surrounding web page: it supplies the signed
 * parameters, posts a picture with text and rewards invitations. Calls go out with a callback's
 * id, and events come back to the listener stored in that callback. A post is a chain of waits:
 * PostToStream asks UploadImage for a picture address, which sends the picture to the game server,
 * has AddToAlbum show the page's dialog and then asks for the photo's address. A failing step ends
 * the chain with an error text in Upload.
 */
#include "game/social/mail/Moimir.h"

#include <map>

#include "engine/device/Device.h"
#include "engine/host/Screen.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/analytics/GAEvent.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/HttpResponse.h"
#include "game/social/networks/CallbackPool.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/networks/SocialSettings.h"
#include "game/social/networks/WebTools.h"

using namespace NetworkTools;
using WebTools::LogToConsole;

// closedByUser also works as a signal: PostToStream compares the error with it to tell a refusal,
// which is only logged, from a failure.
static constexpr const char *album = "_myphoto", *closedByUser = "Confirmation dialog closed by user";
static constexpr double dialogPatience = 300;  // seconds; the game shows a waiting indicator meanwhile

void Moimir::WhenWoken() {
    ToldPageService::WhenWoken();
    Listen("FriendInvitationCallback", {this, &Moimir::FriendInvitationCallback});
    Listen("PaymentCallback", {this, &Moimir::PaymentCallback});
    Listen("PaymentDialogStatus", {this, &Moimir::PaymentDialogStatus});
    // The second name is the message the page sends back, so it must match a name given to Listen
    // above.
    InstallEventListener("mailru.app.events.friendsInvitation", "FriendInvitationCallback");
}

void Moimir::Login() {
    throw std::logic_error("Moimir.Login is not implemented");
}

void Moimir::Logout() {
    throw std::logic_error("Moimir.Logout is not implemented");
}

void Moimir::JoinGroup(const std::string&) {
    throw std::logic_error("Moimir.JoinGroup is not implemented");
}

// ---- Who the player is

void Moimir::TakeProfile(const Json& profile) {
    // Anything but an object is replaced by an empty one, because emplace throws on arrays and
    // plain values. emplace also leaves existing keys alone, so the page's own values win over
    // these defaults.
    profile_info = profile.is_object() ? profile : Json::object();
    // Nothing reads these two yet.
    profile_info.emplace("first_name", ProfileInfo::PlayerName());
    profile_info.emplace("pic_50", "");
}

// "params" is what the network has signed: all parameters but the signature, ordered by the bytes of their keys.
ISocialService::AuthParams Moimir::GetAuthParams() const {
    std::map<std::string, std::string> ordered;
    // Strings are taken without their JSON quotes; other values are written as JSON text.
    for (const auto& [key, value] : app_params.items())
        if (key != "sig") ordered[key] = FromJson<std::string>(value).value_or(ToJsonString(value));

    AuthParams pairs;
    pairs["mailru"] = UserId();
    pairs["signature"] = AuthSig();
    std::string& params = pairs["params"];
    // No separator stands between the pairs: app_id 12 and vid 7 give app_id=12vid=7. With one
    // added, or in another order, the text would no longer match what was signed.
    for (const auto& [key, value] : ordered) params += key + "=" + value;
    return pairs;
}

// ---- The page's script

void Moimir::callMailruByObjectMailruListenerAndCallback(const std::string& function, const Json& parameters, const std::string& event,
                                                         Listener listener) {
    // Permanent, because one call can bring several events, such as a dialog that opens and then
    // closes. The listener has to release it, or it stays out of the pool.
    Callback& callback = callbackPool->getCallback(CallbackType::PERMANENT);
    callback.action = std::move(listener);
    CallPage("callMailruByObjectMailruListenerAndCallback", {function, ToJsonString(parameters), event, std::to_string(callback.id)});
}

Task<std::string> Moimir::callByCallbackAndParams(const std::string& function, const Json& parameters) {
    return AskPage("callByCallbackAndParams", {function, ToJsonString(parameters)});
}

void Moimir::InstallEventListener(const std::string& event, const std::string& message) {
    CallPage("InstallEventListener", {event, message});
}

// ---- Posts

Routine Moimir::PostToStream(std::string text, Image picture) {
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    const Upload upload = co_await UploadImage(std::move(picture));
    BravikSplashScreen::SetActiveWaitingIndicator(false);
    // In full screen, the game would hide the page's dialog. Fullscreen::GoWindow uses the same window size.
    if (Screen::FullScreen()) Screen::Resolution(960, 600, /*fullScreen=*/false);
    if (upload.error == closedByUser) co_return LogToConsole(upload.error);
    if (upload.picture.empty()) co_return TellOfFailedPost(upload.error);

    const Json entry = {
        {"title", Device::ProductName()}, {"text", text + " " + Address("mailApps") + Parameter("app_id")}, {"img_url", upload.picture}};
    const auto listener = [this](const Json& answer, Callback& callback) {
        // While the status is "opened", the dialog is still on show and another event is expected;
        // any other status ends the listening.
        if (JsonPrefs(answer).ValueString("status") != "opened") callbackPool->releasePermanentCallback(callback);
    };
    callMailruByObjectMailruListenerAndCallback("mailru.common.stream.post", entry, "mailru.common.events.streamPublish", {this, listener});
}

Task<PageService::Upload> Moimir::UploadImage(Image picture) {
    // 1. The network only accepts pictures by address, so the game server hosts this one.
    const auto response = co_await SendPicture("/upload/screenshot", std::move(picture));
    if (response->HaveErrors) co_return Upload{.error = "/upload/screenshot failed? result - " + response->text};
    const std::string address = response->Prefs.ValueString("url");
    // The component may be destroyed during a wait, so Alive() is checked before the next step
    // uses it.
    if (address.empty() || !Alive()) co_return Upload{.error = "Empty img_url"};

    // 2. The player confirms adding it to their album.
    const auto photoId = co_await InTime(AddToAlbum(address), dialogPatience);
    // photoId is an optional inside an optional. The outer one is empty after 300 seconds without
    // an answer, the inner one when the player closed the dialog; only when both are filled is
    // there an id to read.
    if (!photoId || !Alive()) co_return Upload{.error = "The page doesn't answer the upload"};
    if (!*photoId) co_return Upload{.error = closedByUser};

    // 3. The photo's address in the album.
    const Json photo = Json::array({album, **photoId});
    const std::string photos = co_await callByCallbackAndParams("mailru.common.photos.get", photo);
    LogToConsole(photos);
    const std::string source = Read(photos).ValueString("0/src");
    co_return Upload{source, source.empty() ? "img_url on mailru server is empty" : ""};
}

// The photo's id; none when the player closes the dialog.
Task<std::optional<std::string>> Moimir::AddToAlbum(std::string address) {
    const Outcome<std::optional<std::string>> added;
    const auto listener = [this, added](const Json& answer, Callback& callback) {
        const std::string status = JsonPrefs(answer).ValueString("status");
        if (status != "uploadSuccess" && status != "closed") return;
        callbackPool->releasePermanentCallback(callback);
        added.Set(status == "closed" ? std::nullopt : std::optional(JsonPrefs(answer).ValueString("pid")));
    };
    callMailruByObjectMailruListenerAndCallback("mailru.common.photos.upload", {{"url", address}, {"aid", album}},
                                                "mailru.common.events.upload", {this, listener});
    return added.task;
}

void Moimir::FriendInvitationCallback(const std::string& text) {
    LogToConsole("FriendInvitationCallback " + text);
    // Only the presence of "data" counts here; its content isn't read.
    if (!Read(text).Contains("data") || !SocialSettings::IsBonusForInviteAvailable()) return;
    ClaimFuelForInvite(GAEvent::Action::GotViaMoimirInvitation,
                       {this, [] { LogToConsole(Format("Fuel inreased by {0}", GameData::fuelForInvite)); }});
}
