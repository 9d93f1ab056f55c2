#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/networks/ISocialService.h"
#include "game/link/networks/SocialAction.h"

ENUM(SocialNetworkIconType, socialButton, linkPanel)

// Not settings, but the hub of all social networks. It owns their services, knows which one the player is logged in to, and lets the game's
// start continue once that is settled. There is one for the whole run.
class SocialSettings : public Component {
public:
    static constexpr double startPatience = 8;  // how many seconds the start waits for networks

    static Ref<SocialSettings> Instance();
    static ISocialService& GetSocialService();  // a SocialService while the player is logged out
    static std::vector<Ref<ISocialService>> AvailableSocialServices();

    static SocialPlatform Platform() { return platform; }
    static bool PlatformFacebook() { return platform == SocialPlatform::Facebook; }
    static bool PlatformVkontakte() { return platform == SocialPlatform::Vkontakte; }
    static bool PlatformOdnoklassniki() { return platform == SocialPlatform::Odnoklassniki; }
    static bool PlatformMoimir() { return platform == SocialPlatform::Mail; }
    static bool PlatformUndefined() { return platform == SocialPlatform::Undefined; }
    static bool IsLoggedIn() { return !PlatformUndefined(); }
    static bool IsWebPlatform();  // the game runs inside a network's page
    static bool IsBonusForInviteAvailable();

    static std::string GetSocialNetworkLogo(SocialPlatform of, SocialNetworkIconType type);  // "linkPanel_vkontakte"
    static std::string GetCurPlatformSocialNetworkLogo(SocialNetworkIconType type) { return GetSocialNetworkLogo(platform, type); }
    static const std::map<SocialPlatform, std::string> platformToName;

    static inline bool IsHangarReloadRequired = false;  // set by a logout, until the next hangar handles it
    static Event<> OnLastInviteChanged;                 // the fuel for inviting friends has become available, or no longer is
    Event<> LoginSucceed, LogoutSucceed;                // raised after the hub has updated its state

    void AddService(Ref<ISocialService> offered);   // a component of this object that has yet to report its start
    void SetPlatform(SocialPlatform pagePlatform);  // called by the web page, to say which network it belongs to
    void ReportSocialActivity(SocialAction action) { Report(action); }
    void ReportSocialActivity(const std::string& actionName);  // called by the web page

    void BeforeFirstFrame() override;

private:
    void ListenToPage();
    void Listen(Ref<ISocialService> to);
    void OnInitializationFinished(ISocialService& reporter, SocialInitializationState state);
    void OnLoginSucceed(Ref<ISocialService> loggedIn);
    void OnLogoutSucceed(Ref<ISocialService> loggedOut);
    void OnActiveSceneChanged();

    void AnnouncePlatform();
    void LetStartGoOn();
    Routine LimitStart();
    void UpdateActivityForBonus();
    Task<> Report(SocialAction action);

    static inline Ref<SocialSettings> instance;
    static inline SocialPlatform platform = SocialPlatform::Undefined;

    Ref<ISocialService> service;                // none while logged out
    std::vector<Ref<ISocialService>> services;  // those whose start hasn't failed
    bool isAnnounced = false;
};
