#include <gtest/gtest.h>

#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/services/GameDataServices.h"
#include "game/services/ads/ThirdPartyAdsManager.h"
#include "game/services/ads/ThirdPartyAdsService.h"

namespace {
std::string happened;

struct Network : ThirdPartyAdsService {
    bool HasRewardedVideos() const override { return false; }
    bool Initialize() override { return parsingKey != "broken"; }
    void Terminate() override {}
    void ShowRewardedVideo() override {}
    void ShowInterstitial() override {
        happened += parsingKey + " ";
        for (int report = 0; report < 2; ++report) ClosingCallback()(/*wasShown=*/parsingKey == "full");  // some networks report it twice
    }
};
}

TEST(Ads, TryNetworksInTurnAndAlwaysLetTheGameGoOnOnce) {
    {
        const Scenes::WakingTogether together;  // until the block ends, when the networks have their names
        const auto manager = SceneObject::Create("Ads")->Add<ThirdPartyAdsManager>();
        for (const char* key : {"broken", "empty", "full", "last"}) {
            manager->services.push_back(manager->object.Add<Network>());
            manager->services.back()->parsingKey = key;
        }
    }
    // A text and a number can also say yes or no.
    const Json both = ParseJson(R"({"beforeBattle": true, "afterBattle": "true", "onQuit": 0})");
    for (const char* key : {"broken", "empty", "last"}) ThirdPartyAdsManager::SetupService(key, both);
    ThirdPartyAdsManager::SetupService("full", ParseJson(R"({"afterBattle": 1})"));
    const auto show = [](AdsShowingMode place) {
        ThirdPartyAdsManager::Show(place, +[] { happened += "on"; });
        EXPECT_FALSE(ThirdPartyAdsManager::IsShowing);
        return std::exchange(happened, "");
    };

    ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = false;
    EXPECT_EQ(show(AdsShowingMode::AfterBattle), "on");
    ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
    EXPECT_EQ(show(AdsShowingMode::AfterBattle), "empty full on");
    EXPECT_EQ(show(AdsShowingMode::BeforeBattle), "empty last on");
    EXPECT_EQ(show(AdsShowingMode::OnQuit), "on");
    GameData::adsFree = true;
    EXPECT_EQ(show(AdsShowingMode::AfterBattle), "on");
    Frame::DestroyEverything();
}
