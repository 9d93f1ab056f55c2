/*
 * Forwards static calls to the single VkontakteBase object that VkontakteImpl returns, so callers
 * don't depend on the implementation in use. The event accessors return references to that
 * object's own events, so a handler added here is the one the implementation raises. Add handlers
 * before calling login, because VkontakteEditor raises LoginSucceed before its Login returns.
 */
#pragma once

#include "game/social/vk/VkontakteBase.h"

namespace Vkontakte {
// The game's only access to VK on this device.
class VKSdk {
public:
    using Attachment = VkontakteBase::Attachment;
    // VkRequest::CreateWWW sends this as the field "v". VK shapes its answers by it, so a change
    // here must be checked against the fields that VkMobile and VkontakteBase read.
    static constexpr const char* APIVersion = "5.73";

    static Event<>& InitializationFinished() { return VkontakteImpl().InitializationFinished; }
    static Event<>& LoginSucceed() { return VkontakteImpl().LoginSucceed; }
    static Event<>& LoginFail() { return VkontakteImpl().LoginFail; }
    static Event<>& LogoutSucceed() { return VkontakteImpl().LogoutSucceed; }

    static void initialize(const std::string& appId) { VkontakteImpl().Initialize(appId); }
    static void login() { VkontakteImpl().Login(); }
    static void logout() { VkontakteImpl().Logout(); }
    static bool isInitialized() { return VkontakteImpl().IsInitialized(); }
    static bool isLoggedIn() { return VkontakteImpl().IsLoggedIn(); }
    static std::string getAccessToken() { return VkontakteImpl().GetAccessToken(); }

    static void ShowShareDialog(const std::string& text, const Image& image, const Attachment& attachment) {
        VkontakteImpl().ShowShareDialog(text, image, attachment);
    }
    static void ShowShareDialog(const std::string& text, const std::string& photoId, const Attachment& attachment) {
        VkontakteImpl().ShowShareDialog(text, photoId, attachment);
    }
    static void SendRequest(const std::string& receiverId, Handler<> success, Handler<int> error) {
        VkontakteImpl().SendRequest(receiverId, std::move(success), std::move(error));
    }

    // Spare: nothing calls these.
    static std::string getUserId() { return VkontakteImpl().GetUid(); }

private:
    static VkontakteBase& VkontakteImpl();  // chosen on first use: the phone's SDK, or VkontakteEditor, which only simulates it
};
}
