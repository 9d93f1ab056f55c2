#include "game/progress/achievements/Achievments.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/TellPlayer.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/TutorialProgress.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/progress/achievements/AchievementRecord.h"

SCENE_CLASS(Achievments, Component, ShowMyLeaderboard, ShowMyAchievments)

std::vector<std::string> Achievments::achievementsToReport;

using AchievementsIds::Id;
using AchievementsIds::PlayServiceType;

template <class... A>
static void LogForDevelopers(const A&... message) {
    if (Device::DebugBuild()) DT::Log(message...);
}

void Achievments::WhenWoken() {
    Instance = this;
    Dispatcher::Subscribe(EventId::AfterHangarInit, this, &Achievments::AfterHangarInit);
}

void Achievments::BeforeFirstFrame() {
    if (AchievementsIds::CurrentPlayService() != PlayServiceType::Disabled) return;
    Dispatcher::Send(EventId::GameCenterDisabled);
    Destroy();
}

void Achievments::AfterHangarInit() {
    AchievementsIds::Init();
    AchievementRecord::CheckForDeadAchievementIds();
    AchievementRecord::CheckForCompletedAchievements();
    AuthenticateIfNeeded();
}

// ---- Signing in

void Achievments::AuthenticateIfNeeded(std::function<void(bool)> callback, GameService::Asker asker) {
    if (Device::DebugBuild())
        return DT::LogError("The game service's sign-in is disabled on development builds: they must be signed with the release key.");
    if (GameData::IsGame(otherStores) || !ProfileInfo::IsBattleTutorialCompleted()) return;
    if (!callback) callback = [](bool) {};

    if (!GameService::Current().HasLocalUser()) {
        DT::LogError("Achievements will be disabled, because there is no local user.");
        callback(false);
    } else if (GameService::Current().SignedInPlayer()) {
        DT::Log("The user is signed in; his achievements are being loaded.");
        OnSuccessfullAuthentication();
        callback(true);
    } else if (asker == GameService::Asker::Player || !GUIPager::Instance) {
        SignIn(std::move(callback), asker);
    } else {
        // The service may open a dialog, so signing in waits its turn like any page that opens by itself. During a lesson it is put off
        // until the hangar starts again.
        GUIPager::EnqueueAction({&*Instance, [=] {
                                     if (!ProfileInfo::IsTutorTeaching()) SignIn(callback, asker);
                                 }});
    }
}

Task<> Achievments::SignIn(std::function<void(bool)> callback, GameService::Asker asker) {
    GameService::Current().Activate();
    const bool isSignedIn = co_await GameService::Current().SignIn(asker);
    callback(isSignedIn);
    if (!GameData::IsHangarScene())
        DT::LogError("Ignore social authenticating, bacause we are not in hangar.");
    else if (isSignedIn)
        OnSuccessfullAuthentication();
    else
        DT::LogError("Achievments.AuthenticateIfNeeded(). Auth FAILED !!!");
}

// ---- Reporting

static Task<> ReportScore() {
    const std::string leaderboard = AchievementsIds::GetLeaderboardId();
    const bool isTaken = co_await GameService::Current().ReportScore(ProfileInfo::Experience(), leaderboard);
    DT::Log("Reporting Scores to leaderboard {0}. Result: {1}", leaderboard, isTaken);
}

Task<> Achievments::OnSuccessfullAuthentication() {
    LogForDevelopers("Achievments.OnSuccessfullAuthentication()");
    AchievementsIds::Init();  // in case GPGSWrapper signs the player in before AfterHangarInit
    ReportScore();
    ProcessLoadedAchievements(co_await GameService::Current().LoadAchievements());
}

// The service decides which achievements are confirmed, and the record which ones are earned.
void Achievments::ProcessLoadedAchievements(const std::vector<GameService::Achievement>& loaded) {
    LogForDevelopers("Got {0} achievements from {1}", loaded.size(), AchievementsIds::CurrentPlayService());
    for (const GameService::Achievement& one : loaded) {
        LogForDevelopers("{0} {1} {2} {3}", one.id, one.percentCompleted, one.completed, one.lastReportedDate);
        Id id;
        if (!AchievementsIds::GetAchievementIdFromStoreId(one.id, id)) continue;
        // IsConfirmed is none for an achievement that isn't earned, so this never adds one to the record.
        if (AchievementRecord::IsConfirmed(ToString(id)) == !one.completed) AchievementRecord::Confirm(ToString(id), one.completed);
    }
    ReportAllAchievements();
}

Task<> Achievments::ReportAllAchievements() {
    LogForDevelopers("ReportAllAchievements(): savedAchievements.Count = {0}\n{1}", ProfileInfo::savedAchievements.size(),
                     ToJsonString(ProfileInfo::savedAchievements));
    const std::vector<std::string> names = achievementsToReport = AchievementRecord::Unconfirmed();
    for (const std::string& name : names) ReportAchievement(name);

    while (!achievementsToReport.empty()) {
        LogForDevelopers("Waiting for achievements to save");
        co_await NextFrame;
    }
    ProfileInfo::SaveToServer();
}

Task<> Achievments::ReportAchievement(std::string name) {
    if (Id id; AchievementsIds::GetAchieveIdFromEnumString(name, id)) {
        const std::string storeId = AchievementsIds::GetAchievementIdFromDataDic(id);
        LogForDevelopers("Start to report achievement {0}, storeCode = {1}", name, storeId);
        const bool isTaken = co_await GameService::Current().ReportProgress(storeId, 100);
        if (GameData::IsHangarScene()) LogForDevelopers("ReportAchievement {0}. Result: {1}", name, isTaken);
        if (isTaken) AchievementRecord::Confirm(name, true);
    }
    std::erase(achievementsToReport, name);
}

void Achievments::ReportAchievementWeb(const std::string& name) try {
    const auto id = AchievementRecord::Named(name);
    if (!id || *id < Id::NewbieTankMan) return;  // the ids before NewbieTankMan are for levels, which have their own post
    LogForDevelopers("Start to reportAchievement {0}", name);
    const std::string text = Localizer::GetText(Format(Edition::Current().achievementPost, name), {Device::ProductName()});
    SocialLogin::GetSocialService().PostAchievement(*id, text);
} catch (const std::invalid_argument& error) {
    DT::LogWarning("The achievement {0} isn't posted: {1}", name, error.what());
}

// ---- The service's screens

void Achievments::ShowMyLeaderboard() {
    if (Device::DebugBuild())
        DT::Log("Show LEADERBOARD id = {0}, authorized = {1}!", AchievementsIds::GetLeaderboardId(),
                GameService::Current().SignedInPlayer().has_value());
    ShowScreen("ShowMyLeaderboard", &GameService::ShowLeaderboard);
}

void Achievments::ShowMyAchievments() {
    ShowScreen("ShowMyAchievments", &GameService::ShowAchievements);
}

void Achievments::ShowScreen(const char* operation, void (GameService::*show)()) {
    const auto refuse = [operation](const char* reason) {
        DT::LogError("Can't {0}! {1}!", operation, reason);
        TellPlayer("msgNotSignedIn");
    };
    if (!GameService::Current().HasLocalUser()) return refuse("There is no local user");
    const auto showIfSignedIn = [=](bool isSignedIn) { isSignedIn ? (GameService::Current().*show)() : refuse("Auth failed"); };
    if (GameService::Current().SignedInPlayer()) return showIfSignedIn(true);
    AuthenticateIfNeeded(showIfSignedIn, GameService::Asker::Player);
}
