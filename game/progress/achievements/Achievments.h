#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/platform/GameService.h"

// Connects the hangar to the phone's game service. Each time the hangar starts, it updates the AchievementRecord, signs the player in, and
// reports their score and the achievements that the service hasn't confirmed yet.
class Achievments : public Component {
public:
    static inline Ref<Achievments> Instance;

    // The callback receives whether the player is signed in. It isn't called when signing in is skipped: in development builds, in builds
    // for the Amazon and Xiaomi stores, before the battle tutorial is done, and during the hangar's lessons unless the player asks.
    static void AuthenticateIfNeeded(std::function<void(bool)> callback = {}, GameService::Asker asker = GameService::Asker::Game);

    void ShowMyLeaderboard();
    void ShowMyAchievments();

    void WhenWoken() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    static void ReportAchievementWeb(const std::string& name);  // posts it to the player's social network

private:
    void AfterHangarInit();
    static void ShowScreen(const char* operation, void (GameService::*show)());

    // These keep running when the hangar that started them is gone.
    static Task<> SignIn(std::function<void(bool)> callback, GameService::Asker asker);
    static Task<> OnSuccessfullAuthentication();
    static void ProcessLoadedAchievements(const std::vector<GameService::Achievement>& loaded);
    static Task<> ReportAllAchievements();
    static Task<> ReportAchievement(std::string name);

    static std::vector<std::string> achievementsToReport;  // still waiting for the service's answer
};
