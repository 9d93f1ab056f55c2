#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/link/networks/SocialLogin.h"
#include "rules/SocialAction.h"

ENUM(SocialNetworkIconType, socialButton, linkPanel)

// Not settings, but the hub of all social networks. It owns their services, knows which one the player is logged in to, and lets the game's
// start continue once that is settled. There is one for the whole run. Its base holds the current login: `platform` and `service`.
class SocialSettings : public Component, public SocialLogin {
public:
    static constexpr double startPatience = 8;  // how many seconds the start waits for networks

    static Ref<SocialSettings> Instance();
    static std::vector<Ref<ISocialService>> AvailableSocialServices();

    static bool IsBonusForInviteAvailable();

    static std::string GetSocialNetworkLogo(SocialPlatform of, SocialNetworkIconType type);  // "linkPanel_vkontakte"
    static std::string GetCurPlatformSocialNetworkLogo(SocialNetworkIconType type) { return GetSocialNetworkLogo(platform, type); }
    static const std::map<SocialPlatform, std::string> platformToName;

    Event<> LoginSucceed, LogoutSucceed;  // raised after the hub has updated its state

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

    std::vector<Ref<ISocialService>> services;  // those whose start hasn't failed; none on a web page
    bool isAnnounced = false;                   // the start no longer waits for the networks
};
