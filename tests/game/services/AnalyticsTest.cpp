#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/objects/Frame.h"
#include "engine/objects/SceneObject.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/analytics/GoogleAnalytics.h"
#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/services/analytics/GoogleAnalyticsDispatcher.h"

namespace {
using Lines = std::vector<std::string>;

struct Analytics : testing::Test {
    struct Recorder : Tracker {
        explicit Recorder(Lines& lines) : lines(lines) {}
        void Send(std::string, Values values) override {
            std::string line;
            for (const auto& [name, value] : values) line += std::visit([](const auto& plain) { return TextOf(plain); }, value) + "|";
            lines.push_back(line);
        }
        Lines& lines;
    };
    Lines hits, events;

    Analytics() {
        Device::DebugBuild(false);
        ProfileInfo::level = 7;
        Tracker::Install(Tracker::Kind::Hits, std::make_unique<Recorder>(hits));
        Tracker::Install(Tracker::Kind::Events, std::make_unique<Recorder>(events));
        SceneObject::Create("Bus")->Add<Dispatcher>();
        SceneObject::Create("Client")->Add<GoogleAnalytics>()->object.Add<GoogleAnalyticsDispatcher>();
    }
    ~Analytics() override { Frame::DestroyEverything(); }
};
}

TEST_F(Analytics, TellsBothServicesOfTheGamesEvents) {
    // The numbers are enumerators: of a tutorial, of why the battle ended, of what a video is for, of a kind of prize. 12 is a kit's id.
    Dispatcher::Send(EventId::TutorialCompleted, EventInfo_I(2));
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(1));
    Dispatcher::Send(EventId::RewardedVideoClicked, EventInfo_I(1));
    Dispatcher::Send(EventId::FortuneWheelRolled, EventInfo_I(5));
    Dispatcher::Send(EventId::ConsumableKitBought, EventInfo_I(12));
    Dispatcher::Send(EventId::ConsumableUsed, PlayerAction{99, 3});  // by somebody else
    EXPECT_EQ(hits, (Lines{"Tutorials|Completed|Tutorial go To Battle|7|", "Leave Battle|Left Battle Unknown Cause|Player Level 7|0|",
                           "Rewarded Video|Clicked|State Module Delivery|7|", "Fortune Wheel|Rolled|Reward consumableKit|7|",
                           "Consumable Kit Buying|Kit ID 12|Player Level 7|0|"}));
    EXPECT_EQ(events, hits);

    Device::DebugBuild(true);
    Dispatcher::Send(EventId::PlayerFled);
    GoogleAnalyticsWrapper::LogScreen(GAScreens::Battle);
    EXPECT_EQ(hits.size() + events.size(), 2 * 5u) << "a debug build tells nothing";
}

TEST_F(Analytics, CountsVipForTheThingThatLedToIt) {
    constexpr auto chain = GAEvent::Category::VIPAccountBoughtAfterVIPConsumableClicked;
    const std::string bought = "VIP Account Buying|Bought|Player Level 7|0|";
    // 1. The player buys after clicking on two VIP consumables. The first one counts.
    GoogleAnalyticsDispatcher::StartEventChain(chain, {"4"});
    GoogleAnalyticsDispatcher::StartEventChain(chain, {"5"});
    Dispatcher::Send(EventId::VipAccountPurchased);
    EXPECT_EQ(std::exchange(hits, {}),
              (Lines{bought, "VIP Account Bought After VIP Consumable Clicked|Consumable ID 4|Player Level 7|0|"}));

    // 2. The player leaves the bank without buying, and buys later. The click doesn't count.
    GoogleAnalyticsDispatcher::StartEventChain(chain, {"6"});
    GUIPager::OnPageChange("Bank", "MainMenu");
    Dispatcher::Send(EventId::VipAccountPurchased);
    EXPECT_EQ(hits, Lines{bought});
}
