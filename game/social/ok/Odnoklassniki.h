#pragma once

#include "game/social/networks/ToldPageService.h"

// Messages in which Odnoklassniki's page reports the result of a call. This class only logs them.
class OdnoklassnikiWebGLPlayerAPI : public ToldPageService {
public:
    virtual void APIMethodCallback(const std::string& text);
    virtual void JSMethodCallback(const std::string& text);
    virtual void PublishCallback(const std::string& text);

    void WhenWoken() override;

protected:
    using ToldPageService::ToldPageService;
};

namespace SocialNetworks {
// Odnoklassniki, when the game runs inside its web page. The page's script provides the dialogs.
class Odnoklassniki : public OdnoklassnikiWebGLPlayerAPI {
public:
    Odnoklassniki() : OdnoklassnikiWebGLPlayerAPI(SocialPlatform::Odnoklassniki, SocialCurrency::Ok) {}

    std::string UserId() const { return Parameter("logged_user_id"); }
    std::string SessionKey() const { return Parameter("session_key"); }
    std::string AuthSig() const { return Parameter("auth_sig"); }

    std::string Uid() const override { return UserId(); }
    std::string AvatarUrl() const override { return OfProfile("pic_1"); }
    AuthParams GetAuthParams() const override;
    void UpdateSocialActivity() override;

    void Login() override { CallPage("Login"); }
    void Logout() override { CallPage("Logout"); }
    void ShowPayment(const std::string& productId) override { CallPage("ShowPayment", {productId}); }
    void JoinGroup(const std::string& groupId) override { CallPage("JoinGroup", {groupId}); }
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id, const std::string& text) override { CallPage("Post", {text}); }
    void Post(const std::string& text, const Image& picture) override { Run(PostPicture(text, picture)); }

    Task<bool> CheckGroupMembership();
    Task<Upload> UploadImage(Image picture);

    // Messages from the page.
    void FriendInviteCallback(const std::string& text);
    void APIMethodCallback(const std::string& text) override;
    void JSMethodCallback(const std::string& text) override;

    void WhenWoken() override;

    // Spare: nothing calls these.
    void CheckPermission(const std::string& name) { CallPage("CheckPermission", {name}); }
    Task<std::optional<Json>> GetUserInfo(std::vector<std::string> userIds, std::vector<std::string> fields);  // returns a list

private:
    std::string Caption(const std::string& message) const override { return message + " response: "; }  // in the log
    void TakeProfile(const Json& profile) override;
    Task<std::string> CallByCallbackAndParams(const Json& parameters);
    Routine ReportMembership();
    Routine PostPicture(std::string text, Image picture);
};
}
