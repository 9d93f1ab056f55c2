#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/platform/GameService.h"

// The hangar's link to the phone's game service. At each start of the hangar it brings the AchievementRecord up to date, signs the
// player in, and reports his score and whatever the service hasn't confirmed yet.
class Achievments : public Component {
public:
    static inline Ref<Achievments> Instance;

    // The callback hears whether he is signed in. It isn't called where signing in is left out: in a development build, in builds for
    // the stores of Amazon and Xiaomi, before the battle tutorial is done, and, unless the player himself asks, while the hangar teaches
    // him.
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

    // These outlast the hangar that began them.
    static Task<> SignIn(std::function<void(bool)> callback, GameService::Asker asker);
    static Task<> OnSuccessfullAuthentication();
    static void ProcessLoadedAchievements(const std::vector<GameService::Achievement>& loaded);
    static Task<> ReportAllAchievements();
    static Task<> ReportAchievement(std::string name);

    static std::vector<std::string> achievementsToReport;  // whose answers are awaited
};
