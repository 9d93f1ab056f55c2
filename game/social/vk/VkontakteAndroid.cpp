/*
 * Carries out VK operations by calling Java classes by name through the NativeBridge. Simple
 * questions are answered by the call's return value; a login or an invitation is answered later,
 * through a listener. The listeners' callbacks run on other threads, so they only queue the real
 * work in CallbackProcessor. An invitation uses the request that VkontakteBase builds, but the
 * native side sends it instead of VkRequest::Start.
 */
#include "game/social/vk/VkontakteAndroid.h"

#include "engine/device/Log.h"
#include "game/social/networks/CallbackProcessor.h"
#include "game/social/networks/NetworkTools.h"
#include "game/social/vk/Scope.h"
#include "game/social/vk/VkListeners.h"

namespace Vkontakte {
namespace {
using Bridge = NativeBridge;

constexpr const char *sdkWrapper = "ru.bravik.vk.sdk.VKSDKWrapper", *sdk = "ru.bravik.vk.kit.Sdk";
constexpr const char *requestClass = "ru.bravik.vk.kit.Request", *parametersClass = "ru.bravik.vk.kit.Parameters";

// The method is found by name at run time, so the compiler can't notice a wrong name or a wrong
// order of arguments. Both must match the Java class.
Bridge::Value Wrapper(const std::string& method, const Bridge::Values& arguments = {}) {
    return Bridge::Current().CallStatic(sdkWrapper, method, arguments);
}

// The dialog's result is ignored.
void Share(const std::string& text, const std::string& image, const std::string& photoId, const VkontakteBase::Attachment& attachment) {
    // The native method takes a picture and a photo id together. The callers here fill at most one
    // of them and pass the other as an empty string.
    Wrapper("ShowShareDialog", {text, image, photoId, attachment.text, attachment.link, std::make_shared<VKShareDialogListener>()});
}

// The arguments are copies, because ShowShareDialog returns while the picture is still being
// encoded and its references may then be invalid.
Task<> ShareImage(std::string text, Image image, VkontakteBase::Attachment attachment) {
    Share(text, co_await NetworkTools::Encode(std::move(image), NetworkTools::PictureFormat::Png), "", attachment);
}
}

void VkontakteAndroid::Initialize(const std::string& appId) {
    Wrapper("initialize", {appId});
}

bool VkontakteAndroid::IsInitialized() const {
    return Bridge::As<bool>(Wrapper("isInitialized"));
}

// ---- The login

void VkontakteAndroid::Login() {
    using namespace Scope;
    const auto listener = std::make_shared<VKListener>();
    // The outer lambda runs on the native side's thread and does nothing but queue the inner one,
    // which raises the event.
    listener->OnResult = [this] { CallbackProcessor::QueueCallback([this] { LoginSucceed(); }); };
    listener->OnAccessDenied = [this] { CallbackProcessor::QueueCallback([this] { LoginFail(); }); };
    // These are the rights the user is asked for. The friend lists need FRIENDS and joining a
    // community needs GROUPS, while OFFLINE asks for a token that doesn't expire.
    Wrapper("login", {listener, std::vector<std::string>{NOTIFICATIONS, FRIENDS, PHOTOS, WALL, GROUPS, OFFLINE}});
}

void VkontakteAndroid::Logout() {
    Bridge::Current().CallStatic(sdk, "logout");
    // Raised within the call, without the queue, since no listener is involved. VkMobile doesn't
    // subscribe to it.
    LogoutSucceed();
}

bool VkontakteAndroid::IsLoggedIn() const {
    return Bridge::As<bool>(Bridge::Current().CallStatic(sdk, "isLoggedIn"));
}

std::string VkontakteAndroid::GetAccessToken() const {
    const auto token = Bridge::As<Bridge::Object>(Wrapper("getAccessToken"));
    // Without a token the handle is null. The field is then not read, and the result is empty.
    const auto text = token.handle ? Bridge::As<std::string>(Bridge::Current().Field(token, "accessToken")) : "";
    // Done before the token is handed out, because CreateWWW puts it into the form of each web
    // call.
    NetworkTools::KeepOutOfLog(text);
    return text;
}

std::string VkontakteAndroid::GetUid() const {
    return Bridge::As<std::string>(Wrapper("getUid"));
}

// ---- Posts and invitations

void VkontakteAndroid::ShowShareDialog(const std::string& text, const Image& image, const Attachment& attachment) {
    ShareImage(text, image, attachment);
}

void VkontakteAndroid::ShowShareDialog(const std::string& text, const std::string& photoId, const Attachment& attachment) {
    Share(text, "", photoId, attachment);
}

void VkontakteAndroid::SendRequest(const std::string& receiverId, Handler<> success, Handler<int> error) {
    Bridge& bridge = Bridge::Current();
    const VkRequest invitation = Invitation(receiverId);
    const Bridge::Object parameters = bridge.New(parametersClass);
    // The Java parameters object is filled pair by pair from the request's list.
    for (const auto& [name, value] : invitation.methodParameters) bridge.Call(parameters, "put", {name, value});

    // The listener keeps a plain pointer to this entry. Adding to the end of a deque leaves its
    // other elements where they are, so the pointer stays valid when further invitations follow; a
    // vector could move them.
    const Callbacks* callbacks = &invitations.emplace_back(Callbacks{std::move(success), std::move(error)});
    const auto listener = std::make_shared<VKRequestListener>();  // logs both its answers as errors, even success
    listener->OnComplete = [callbacks] {
        Log::Error("VKRequestListener.OnComplete called");
        CallbackProcessor::QueueCallback([callbacks] { callbacks->success(); });
    };
    listener->OnCancel = [callbacks](int code) {
        Log::Error("VKRequestListener.OnCancel called");
        CallbackProcessor::QueueCallback([callbacks, code] { callbacks->error(code); });
    };
    Wrapper("executeRequestWithListener", {bridge.New(requestClass, {invitation.methodName, parameters}), listener});
}
}
