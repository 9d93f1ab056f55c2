#pragma once

#include <string>

#include "engine/objects/Handler.h"
#include "game/social/vk/VkRequest.h"

struct Image;

namespace Vkontakte {
// What the game needs from VK on a device. Its events are raised on the main thread.
class VkontakteBase {
public:
    struct Attachment {
        std::string text, link;
    };

    virtual ~VkontakteBase() = default;

    // Nothing raises InitializationFinished, because both implementations are ready at once.
    Event<> InitializationFinished, LoginSucceed, LoginFail, LogoutSucceed;

    virtual std::string GetAccessToken() const = 0;
    virtual std::string GetUid() const = 0;
    virtual void Login() = 0;
    virtual void Logout() = 0;
    virtual void Initialize(const std::string& appId) = 0;
    virtual bool IsInitialized() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void ShowShareDialog(const std::string& text, const Image& image, const Attachment& attachment) = 0;  // the image may be empty
    virtual void ShowShareDialog(const std::string& text, const std::string& photoId, const Attachment& attachment) = 0;
    virtual void SendRequest(const std::string& receiverId, Handler<> success, Handler<int> error);  // invites; `error` gets VK's code

protected:
    static VkRequest Invitation(const std::string& receiverId);
};
}
