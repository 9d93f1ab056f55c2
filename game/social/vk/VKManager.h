#pragma once

#include <map>

#include "game/social/networks/PageService.h"
#include "game/social/vk/VKData.h"

// VK, when the game runs inside its web page. The page's address contains the player's id and credentials.
class VKManager : public PageService {
public:
    VKManager() : PageService(SocialPlatform::Vkontakte, SocialCurrency::Vote) {}

    static inline Ref<VKManager> Instance;
    static std::optional<VKData> MyData;
    std::string Protocol;  // of the page; spare: nothing reads it

    std::string UserId() const { return UrlVar("viewer_id"); }
    std::string API_id() const { return UrlVar("api_id"); }
    std::string AuthKey() const { return UrlVar("auth_key"); }
    std::string AccessToken() const { return UrlVar("access_token"); }

    // The page has already logged the player in, and this service offers no groups to join.
    void Login() override {}
    void Logout() override {}
    void JoinGroup(const std::string&) override {}
    std::string Uid() const override { return UserId(); }
    std::string AvatarUrl() const override;
    AuthParams GetAuthParams() const override;
    void Post(const std::string& text, const Image& picture) override { Run(PostToWall(text, picture)); }

    Task<JsonPrefs> VKApiCall(std::string method, Json parameters = Json::object());  // reads as empty if the page doesn't answer
    Task<VKData> GetUserInfo(std::string viewerId);
    Task<Upload> UploadImage(Image picture);  // returns VK's record of the photo as JSON

    // Messages from the page.
    void FriendInviteCallback();
    void GiveMoney() {}          // only the game server gives any
    void OnOrderCancelFail() {}  // handled anyway, because unhandled messages are logged

    void WhenWoken() override;
    void BeforeFirstFrame() override { Run(Init()); }

    // Spare: nothing calls these.
    Task<int> GetFriendsAppUsersCount();
    Task<bool> CheckPermissions(int mask);
    Task<bool> CheckGroupMembership();

private:
    bool GetUrlVars();  // false when one of them has no value
    std::string UrlVar(const std::string& name) const;
    Routine Init();
    Routine GetFriendsList();
    void OnActiveSceneChanged();
    Task<std::string> GetUploadUrl();
    Task<JsonPrefs> CommitUpload(JsonPrefs uploadResponse);
    Routine PostToWall(std::string text, Image picture);

    std::map<std::string, std::string> url_vars;
};
