#pragma once

#include "game/link/networks/ISocialService.h"

// The social network that the player is logged in to, if any. SocialSettings derives from it, and logs players in and out.
class SocialLogin {
public:
    static ISocialService& GetSocialService();  // a SocialService while the player is logged out

    static SocialPlatform Platform() { return platform; }
    static bool PlatformFacebook() { return platform == SocialPlatform::Facebook; }
    static bool PlatformVkontakte() { return platform == SocialPlatform::Vkontakte; }
    static bool PlatformOdnoklassniki() { return platform == SocialPlatform::Odnoklassniki; }
    static bool PlatformMoimir() { return platform == SocialPlatform::Mail; }
    static bool PlatformUndefined() { return platform == SocialPlatform::Undefined; }
    static bool IsLoggedIn() { return !PlatformUndefined(); }
    static bool IsWebPlatform();  // the game runs inside a network's page

    static Event<> OnLastInviteChanged;  // the fuel for inviting friends has become available, or no longer is
    static Event<> OnLoginRequired;      // a player who is logged out wants to share something

protected:
    static inline SocialPlatform platform = SocialPlatform::Undefined;
    static inline Ref<ISocialService> service;  // none while logged out
};
