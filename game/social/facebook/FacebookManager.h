#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/platform/SocialKit.h"

class FbLoginButton;

// Facebook in the hangar: the login button, the check for withdrawn permissions, invitations and shared links.
class FacebookManager : public Component {
public:
    struct FacebookPermission {
        std::string Name, Status;
        bool operator==(const FacebookPermission&) const = default;
    };

    static inline Ref<FacebookManager> Instance;

    static std::string UserId();  // empty while nobody is logged in, like AvatarUrl
    static std::string AvatarUrl();
    static bool IsBonusForInviteAvailable();  // only asks the profile, unlike SocialSettings' function of this name
    static void Autologin(bool on);           // whether the next hangar logs the player in by itself

    // If nobody is logged in, these start a login instead.
    static void FriendsInviteRequest();
    static void Post(const std::string& text, const Image& picture);  // shares a link, because the network takes neither text nor picture

    std::vector<std::string> GetFriendsAppUsersIds();  // returns the last known list, and asks the network again

    Ref<FbLoginButton> loginButton;  // may be missing

    void OnFacebookButtonClicked();

    void WhenWoken() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    void WebPlatformDefined();
    static Task<bool> CheckPermission(FacebookPermission wanted);

private:
    static bool IsReadyOrLogsIn();
    void StartInit();
    Routine StartKit();
    void Initialize();
    Routine LogIn(bool isAsked);  // `isAsked`: by the player, not by the hangar itself
    void LoginCallback(const SocialKit::Result& result, bool isAsked);
    void OnLoggedIn();
    Routine CheckPermissions();
    Routine LoadFriends();
    void LogOutOfKit(const std::string& warning);
    void ShowReward();
    void ShowButton(bool shown);

    bool m_hangarInitialized = false, m_isInitialized = false;
    Routine loggingIn;
    std::vector<std::string> friends;
};
