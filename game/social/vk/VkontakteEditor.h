/*
 * Stands in for the native SDK with two flags that Initialize, Login and Logout set. No call
 * leaves the device, and sharing does nothing.
 */
#pragma once

#include "game/social/vk/VkontakteBase.h"

namespace Vkontakte {
// VK on a device without a native side. A login succeeds, but belongs to nobody.
class VkontakteEditor : public VkontakteBase {
public:
    std::string GetAccessToken() const override { return {}; }
    std::string GetUid() const override { return {}; }
    void Login() override {
        loggedin = true;
        // The flag is set first, so a handler that asks IsLoggedIn gets true.
        LoginSucceed();
    }
    void Logout() override { loggedin = false; }  // VkMobile reports it
    void Initialize(const std::string&) override { initialized = true; }
    bool IsInitialized() const override { return initialized; }
    bool IsLoggedIn() const override { return loggedin; }
    void ShowShareDialog(const std::string&, const Image&, const Attachment&) override {}
    void ShowShareDialog(const std::string&, const std::string&, const Attachment&) override {}
    // Neither handler is called, so a caller mustn't wait for one.
    void SendRequest(const std::string&, Handler<>, Handler<int>) override {}

private:
    // Static, so the state belongs to the program rather than to one object.
    static inline bool initialized = false, loggedin = false;
};
}
