#include "game/social/networks/SocialSettings.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/HostPage.h"
#include "engine/platform/NativeBridge.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/EnumExtensions.h"
#include "game/gui/windows/SceneChange.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/requests/HttpResponse.h"
#include "game/options/GameData.h"
#include "game/social/facebook/Facebook.h"
#include "game/social/mail/Moimir.h"
#include "game/social/networks/CallbackProcessor.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/ok/Odnoklassniki.h"
#include "game/social/ok/OkMobile.h"
#include "game/social/vk/VKManager.h"
#include "game/social/vk/VkMobile.h"

SCENE_CLASS(SocialSettings, Component)

const std::map<SocialPlatform, std::string> SocialSettings::platformToName = {{SocialPlatform::Facebook, "Facebook"},
                                                                              {SocialPlatform::Vkontakte, "ВКонтакте"},
                                                                              {SocialPlatform::Odnoklassniki, "Одноклассники"},
                                                                              {SocialPlatform::Mail, "Mail"},
                                                                              {SocialPlatform::Undefined, "Undefined"}};

// ---- What the rest of the game asks

Ref<SocialSettings> SocialSettings::Instance() {
    return instance ? instance : Scenes::FindFirst<SocialSettings>();  // others may ask before its first frame sets `instance`
}

std::vector<Ref<ISocialService>> SocialSettings::AvailableSocialServices() {
    return instance ? instance->services : std::vector<Ref<ISocialService>>();
}

// Without a network there is nobody to invite.
bool SocialSettings::IsBonusForInviteAvailable() {
    const bool hasNetwork = IsLoggedIn() || !AvailableSocialServices().empty();
    return HangarVisit::current && ProfileInfo::isFuelForInviteAvailable && hasNetwork;
}

std::string SocialSettings::GetSocialNetworkLogo(SocialPlatform of, SocialNetworkIconType type) {
    return ToString(type) + "_" + Lowered(ToString(of));
}

// ---- The start

void SocialSettings::BeforeFirstFrame() {
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
    Scenes::activeChanged += {this, &SocialSettings::OnActiveSceneChanged};
    object.Add<CallbackProcessor>();
    Run(LimitStart());

    if (IsWebPlatform()) return ListenToPage();
    AddService(object.Add<SocialNetworks::Facebook>());
    AddService(object.Add<SocialNetworks::OkMobile>());
    if (NativeBridge::Current().IsAvailable()) AddService(object.Add<VkMobile>());  // VK's login needs the phone's own classes
}

void SocialSettings::ListenToPage() {
    HostPage& page = HostPage::Current();
    page.Listen("ReportSocialActivity", {this, [this](const std::string& name) { ReportSocialActivity(name); }});
    page.Listen("SetPlatform", {this, [this](const std::string& nameOrNumber) {
                                    const auto value = CollectionExtensions::ParseEnum(nameOrNumber, EnumEntries(platform));
                                    const auto named = static_cast<SocialPlatform>(value.value_or(0));
                                    SetPlatform(EnumExtensions::IsDefined(named) ? named : SocialPlatform::Undefined);
                                }});
}

void SocialSettings::AddService(Ref<ISocialService> offered) {
    services.push_back(offered);
    Listen(offered);
}

void SocialSettings::SetPlatform(SocialPlatform pagePlatform) {
    platform = pagePlatform;
    switch (pagePlatform) {
        case SocialPlatform::Facebook:
            service = object.Add<SocialNetworks::Facebook>();
            break;
        case SocialPlatform::Vkontakte:
            service = object.Add<VKManager>();
            break;
        case SocialPlatform::Odnoklassniki:
            service = object.Add<SocialNetworks::Odnoklassniki>();
            break;
        case SocialPlatform::Mail:
            service = object.Add<Moimir>();
            break;
        case SocialPlatform::Undefined:
            return LetStartGoOn();
    }
    Listen(service);
}

void SocialSettings::Listen(Ref<ISocialService> to) {
    to->InitializationFinished += {this, &SocialSettings::OnInitializationFinished};
    to->LoginSucceed += {this, [this, to] { OnLoginSucceed(to); }};
    to->LoginFail += {this, &SocialSettings::LetStartGoOn};
    to->LogoutSucceed += {this, [this, to] { OnLogoutSucceed(to); }};
}

void SocialSettings::OnInitializationFinished(ISocialService& reporter, SocialInitializationState state) {
    if (state == SocialInitializationState::Error) std::erase_if(services, [&](const auto& one) { return &*one == &reporter; });

    // If somebody is logged in, OnLoginSucceed lets the start continue instead. On a web page the list is empty, so one report is enough.
    if (std::ranges::all_of(services, [](const auto& one) { return one->IsInitialized() && !one->IsLoggedIn(); })) LetStartGoOn();
}

// ServerChooser waits for this event, and the start waits for ServerChooser.
void SocialSettings::AnnouncePlatform() {
    isAnnounced = true;
    Dispatcher::Send(EventId::AfterWebPlatformDefined);
}

// A network that fails or doesn't answer must not keep the player out of the hangar.
void SocialSettings::LetStartGoOn() {
    if (!isAnnounced) AnnouncePlatform();
}

Routine SocialSettings::LimitStart() {
    co_await RealSeconds(startPatience);
    if (!isAnnounced) DT::LogWarning("A social network doesn't answer; the game starts without it");
    LetStartGoOn();
}

// ---- Logging in and out

void SocialSettings::OnLoginSucceed(Ref<ISocialService> loggedIn) {
    platform = loggedIn->Platform();
    const auto earlier = std::exchange(service, loggedIn);
    if (earlier && earlier != loggedIn) earlier->Logout();  // otherwise the next start might load that login's profile
    AnnouncePlatform();                                     // harmless after the start, when nothing waits for it any more
    LoginSucceed();
    // Saving links the profile to the network. Before the first hangar, the start itself saves the profile.
    if (GameData::IsHangarScene()) ProfileInfo::SaveToServer({this, &SocialSettings::UpdateActivityForBonus});
}

void SocialSettings::OnLogoutSucceed(Ref<ISocialService> loggedOut) {
    if (service && service != loggedOut) return;  // another login has taken its place
    service = nullptr;
    platform = SocialPlatform::Undefined;
    LogoutSucceed();
    HangarVisit::IsHangarReloadRequired = true;
    SceneChange::GotoLoadingScene();
}

// ---- What players are rewarded for

void SocialSettings::OnActiveSceneChanged() {
    if (GameData::IsHangarScene()) UpdateActivityForBonus();
    if (isAnnounced && !GameData::ServerDataReceived()) AnnouncePlatform();  // the loading scene was opened again, with a new ServerChooser
}

void SocialSettings::UpdateActivityForBonus() {
    if (GameData::isBonusForSocialActivityEnabled) GetSocialService().UpdateSocialActivity();
}

void SocialSettings::ReportSocialActivity(const std::string& actionName) {
    const auto action = FromString<SocialAction>(actionName);
    if (!action) return DT::Log("Requested value '{0}' was not found.", actionName);
    Report(*action);
}

// Failures are ignored, because the next hangar checks the activities again.
Task<> SocialSettings::Report(SocialAction action) {
    const auto request = Http::Manager::CreateRequest("/player/socialActivity");
    request->Form.Add("action", ToString(action));
    const auto response = co_await Http::Manager::Send(request);
    if (response->HaveErrors || !Alive()) co_return;

    ProfileInfo::SaveToServer({this, [action] {
                                   auto& done = ProfileInfo::socialActivity;
                                   if (std::ranges::find(done, action) == done.end()) done.push_back(action);
                                   GetSocialService().UpdateSocialActivity();  // there may be another activity to report
                               }});
}
