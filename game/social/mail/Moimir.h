#pragma once

#include "game/social/networks/Callback.h"
#include "game/social/networks/ToldPageService.h"

// Mail's network, when the game runs inside its web page. Players can only log in and out on the page itself.
class Moimir : public ToldPageService {
public:
    Moimir() : ToldPageService(SocialPlatform::Mail, SocialCurrency::Mailik) {}

    std::string UserId() const { return Parameter("vid"); }
    std::string AuthSig() const { return Parameter("sig"); }

    std::string Uid() const override { return UserId(); }
    std::string AvatarUrl() const override { return OfProfile("pic_small"); }
    AuthParams GetAuthParams() const override;
    void Post(const std::string& text, const Image& picture) override { Run(PostToStream(text, picture)); }

    // These throw std::logic_error.
    void Login() override;
    void Logout() override;
    void JoinGroup(const std::string&) override;

    // Messages from the page.
    void FriendInvitationCallback(const std::string& text);
    void PaymentCallback() {}  // the bank sells through the device's store
    void PaymentDialogStatus() {}

    void WhenWoken() override;

    // Spare: nothing calls these.
    std::string SessionKey() const { return Parameter("session_key"); }

private:
    using Listener = Handler<const Json&, Callback&>;

    std::string Caption(const std::string& message) const override { return message + " result\n"; }  // in the log
    void TakeProfile(const Json& profile) override;

    // Calls a function of the network's script in the page. The listener receives every event of that name until it releases its callback.
    void callMailruByObjectMailruListenerAndCallback(const std::string& function, const Json& parameters, const std::string& event,
                                                     Listener listener);
    Task<std::string> callByCallbackAndParams(const std::string& function, const Json& parameters);
    static void InstallEventListener(const std::string& event, const std::string& message);

    Routine PostToStream(std::string text, Image picture);
    Task<Upload> UploadImage(Image picture);
    Task<std::optional<std::string>> AddToAlbum(std::string address);
};
