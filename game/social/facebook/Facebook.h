#pragma once

#include "engine/platform/SocialKit.h"
#include "game/social/networks/NetworkService.h"

namespace SocialNetworks {
// Facebook, on phones and inside its web page. The game's page there is its only group, and users who like the page are members.
class Facebook : public NetworkService {
public:
    // The answer of the network's payment dialog.
    struct PaymentResult {
        PaymentResult(const SocialKit::Result& answer, std::string itemId);

        int code = -1;                        // 0 if the player has paid
        std::string requestId, data, itemId;  // requestId stays empty

        // Spare: nothing calls these.
        bool isOk() const { return code == 0; }
    };

    Facebook() : NetworkService(SocialPlatform::Facebook, SocialCurrency::Dollar) {}
    static SocialKit& Kit() { return SocialKit::Of(SocialKit::Network::Facebook); }

    bool IsLoggedIn() const override { return Kit().IsLoggedIn(); }
    bool IsInitialized() const override { return Kit().IsInitialized(); }
    void Login() override;
    void Logout() override;
    void TakeOverLogin();  // completes a login that the kit already has: a stored one, or one made by FacebookManager
    std::string Uid() const override;
    std::string AvatarUrl() const override;
    AuthParams GetAuthParams() const override;

    void InviteFriend() override;
    void Post(const std::string& text, const Image& picture) override;
    std::vector<std::string> GetFriendsAppUsersIds() override;

    void UpdateSocialActivity() override;
    void JoinGroup(const std::string& pageId) override;
    Task<bool> CheckAppPage();  // whether the user likes it

    void BeforeFirstFrame() override { Run(Start()); }
    void WhenFocused(bool focused) override;

    // Spare: nothing calls these.
    void PaymentCallback(const PaymentResult&) {}  // the bank sells through the device's store

private:
    Routine Start();
    Routine AskToLogIn();
    Routine CompleteLogin();

    Routine loggingIn;
    bool isAppPageOpened = false;  // by JoinGroup, but the player hasn't left the game for it yet
};
}
