#pragma once

#include <deque>

#include "game/social/vk/VkontakteBase.h"

namespace Vkontakte {
// VK through the NativeBridge. It must live as long as the program, because the native side may answer at any time.
class VkontakteAndroid : public VkontakteBase {
public:
    std::string GetAccessToken() const override;
    std::string GetUid() const override;
    void Login() override;
    void Logout() override;
    void Initialize(const std::string& appId) override;  // it is ready at once, and raises no event for that
    bool IsInitialized() const override;
    bool IsLoggedIn() const override;
    void ShowShareDialog(const std::string& text, const Image& image, const Attachment& attachment) override;
    void ShowShareDialog(const std::string& text, const std::string& photoId, const Attachment& attachment) override;
    void SendRequest(const std::string& receiverId, Handler<> success, Handler<int> error) override;

private:
    struct Callbacks {
        Handler<> success;
        Handler<int> error;
    };
    std::deque<Callbacks> invitations;  // none is ever removed, because listeners on other threads point to these
};
}
