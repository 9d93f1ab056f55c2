#include <gtest/gtest.h>

#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Device.h"
#include "engine/objects/Frame.h"
#include "engine/platform/GameService.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/progress/achievements/AchievementRecord.h"
#include "game/services/analytics/GPGSWrapper.h"

// Achievements that the player hasn't earned go: ReachedLevel4, Colonel (for 100 hours of play) and "shredder", a name that never existed.
// Those that no statistic denies stay, like Fans. New ones are false until the game service has confirmed them: here Killer and Shredder
// for three kills in a row, Ordinary for an hour of play, and the player's level.
TEST(AchievementRecord, FollowsTheStatisticsBothWays) {
    Resources::Open(PACKED_CONTENT "/resources");
    Device::Platform(Device::RuntimePlatform::Android);
    AchievementsIds::Init();
    ProfileInfo::level = 3;
    ProfileInfo::savedAchievements =
        ParseJson(R"({"shredder": true, "ReachedLevel2": 1, "ReachedLevel4": true, "Colonel": true, "Fans": true, "Wanderer": true})");
    // One second less than the ten hours that Sergeant needs.
    BattleStatisticsManager::OverallBattleStats() = {{"MaxKillsInARow", 3}, {"TotalPlayedTime", 35999}, {"BattlesCount", 9}};

    AchievementRecord::CheckForDeadAchievementIds();
    AchievementRecord::CheckForCompletedAchievements();
    EXPECT_EQ(ToJsonString(ProfileInfo::savedAchievements), R"({"ReachedLevel2":1,"Fans":true,"Wanderer":true,"Killer":false,)"
                                                            R"("Shredder":false,"Ordinary":false,"ReachedLevel3":false})");
    EXPECT_EQ(AchievementRecord::Unconfirmed().size(), 4u);
}

TEST(BalanceEvents, CountDifferencesFromAKnownTotal) {
    struct Service : GameService {
        std::string told;
        std::optional<std::string> SignedInPlayer() const override { return "anna"; }
        void IncrementEvent(const std::string& id, unsigned steps) override { told += id + " " + std::to_string(steps) + ", "; }
    };
    const Service& service = GameService::Install(std::make_unique<Service>());
    Resources::Open(PACKED_CONTENT "/resources");
    Templates::Load("Common/ServiceIds")->Copy();  // names the events

    // A total of 0 counts as not known yet, so the first 5 gold are no gain.
    for (const auto& [silver, gold] : {std::pair{1000, 0}, {800, 5}, {800, 2}, {900, 9}}) GPGSWrapper::LogBalanceChange(silver, gold);
    EXPECT_EQ(service.told, "silverSpent 200, goldSpent 3, silverGained 100, goldGained 7, ");
    Frame::DestroyEverything();
}
