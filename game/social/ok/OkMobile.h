#pragma once

#include "engine/platform/SocialKit.h"
#include "game/social/networks/NetworkService.h"

struct IAPPayment;

namespace SocialNetworks {
// Odnoklassniki on a phone.
class OkMobile : public NetworkService {
public:
    OkMobile() : NetworkService(SocialPlatform::Odnoklassniki, SocialCurrency::Ok) {}
    static SocialKit& Kit() { return SocialKit::Of(SocialKit::Network::Odnoklassniki); }

    bool IsLoggedIn() const override { return Kit().IsLoggedIn(); }  // true for a stored login even before Init knows the player
    bool IsInitialized() const override { return Kit().IsInitialized(); }
    void Login() override;
    void Logout() override;
    std::string Uid() const override { return me ? me->id : ""; }
    std::string AvatarUrl() const override { return me ? me->picture : ""; }
    AuthParams GetAuthParams() const override;

    void InviteFriend() override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;
    void Post(const std::string& text, const Image& picture) override { ShowShareDialog(text, picture); }
    void ShowShareDialog(const std::string& text, const std::string& pictureMark);  // "level/7" shows level/7.png
    void ShowShareDialog(const std::string& text, const Image& picture);

    void UpdateSocialActivity() override;
    void JoinGroup(const std::string&) override;  // the game's group is the only one
    void HandlePurchase(const IAPPayment& payment);

    void WhenWoken() override;
    void BeforeFirstFrame() override { loggingIn = Run(Start()); }
    void EachFrame() override;

private:
    Routine Start();
    Routine Authorize();
    Routine Init();
    Task<bool> LoadMyInfo();
    Task<bool> CheckPermission(std::string name);
    Routine GetFriends();
    Routine GetGroupsInfo();
    Task<bool> IsMemberOf(std::string groupId, bool logAnswer);
    Routine ReportMembership();

    void RefreshToken();
    Routine Refresh();
    Routine HostDialog(Task<SocialKit::Result> dialog, std::string failureKey);
    Routine Invite();
    static Ref<SceneObject> CreateCanvas();
    void ListenToPurchases();
    Routine ReportPayment(SocialKit::Arguments arguments);

    std::optional<SocialKit::User> me;
    Routine loggingIn;
    bool isLoginCompleted = false;
    bool hasValuableAccessPermission = false;  // needed for friends, groups, invitations and photos
    bool isTokenRefreshing = false;
    double nextRefresh = 0;  // real time; only a failure sets it
};
}
