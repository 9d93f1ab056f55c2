#include <gtest/gtest.h>

#include "engine/objects/Frame.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/sprites/TiledSprite.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/bank/VIPBankTab.h"
#include "game/shop/fuel/FuelBarManagerKS.h"
#include "game/shop/fuel/FuelBarManagerOV.h"
#include "game/shop/fuel/RefillGasTank.h"

namespace {
struct Fuel : testing::Test {
    Ref<SceneObject> root = SceneObject::Create("Fuel");

    Fuel() {
        root->Active(false);
        ProfileInfo::MaxFuel(10);
    }
    ~Fuel() override { Frame::DestroyEverything(); }

    template <class T>
    Ref<T> Part() {
        return SceneObject::Create("Part", root)->Add<T>();
    }
    template <class Bar>
    Ref<Bar> BarOfCans() {
        const auto bar = root->Add<Bar>();
        bar->commonFuelCan = bar->vipFuelCan = bar->emptyFuelCan = &Part<Sprite>()->object;
        return bar;
    }
};
}

TEST_F(Fuel, TheRowsShowWholeCansAndDimThoseOfVips) {
    const auto full = Part<TiledSprite>(), vip = Part<TiledSprite>(), empty = Part<TiledSprite>();
    const auto bar = root->Add<FuelBarManager>();
    bar->commonFuelCan = &full->object;
    bar->vipFuelCan = &vip->object;
    bar->emptyFuelCan = &empty->object;
    root->Active(true);
    const auto drawn = [&](double fuel) {
        constexpr float can = 30;  // wide
        ProfileInfo::Fuel(fuel);
        return std::vector{full->dimensions.x / can, vip->dimensions.x / can, vip->colour.a, empty->dimensions.x / can};
    };
    using Cans = std::vector<float>;  // full, VIP, their alpha, empty

    EXPECT_EQ(drawn(7.9), (Cans{7, 2, 0.3f, 10}));
    VIPBankTab::IsOnScreen = true;
    vip->colour.a = 0.5f;  // the tab makes it blink, and the bar must not interfere
    EXPECT_EQ(drawn(3), (Cans{3, 2, 0.5f, 10}));

    ProfileInfo::IsPlayerVIP(true);
    EXPECT_EQ(drawn(11), (Cans{10, 1, 1, 12}));
    EXPECT_EQ(drawn(9), (Cans{9, 0, 1, 12}));

    // The owner of this vehicle has the large tank without being a VIP.
    ProfileInfo::isPlayerVIP = false;
    ProfileInfo::vehicleUpgrades[GameData::EXTRA_FUEL_VEHICLE_ID] = {};
    EXPECT_EQ(drawn(12), (Cans{10, 2, 1, 12}));
}

TEST_F(Fuel, TheStraightRowHasThreeLooks) {
    const auto bar = BarOfCans<FuelBarManagerOV>();
    bar->spaceBetweenCans = 4;
    ProfileInfo::Fuel(7.9);
    root->Active(true);

    const auto look = [&](const char* can) { return root->Child(can)->Get<Sprite>()->picture; };
    EXPECT_EQ(look("Can_06"), "fuel_filled");
    EXPECT_EQ(look("Can_07"), "fuel_empty");
    EXPECT_EQ(look("Can_10"), "fuel_disabled");
    constexpr int can = 30;  // wide
    EXPECT_EQ(bar->GetFuelBonusBars().at(1)->object.pose.position.x, 11 * (can + bar->spaceBetweenCans)) << "the last of twelve";
    ProfileInfo::IsPlayerVIP(true);
    EXPECT_EQ(look("Can_10"), "fuel_empty");
}

TEST_F(Fuel, TheDialCountsToTwelve) {
    const auto bar = BarOfCans<FuelBarManagerKS>();
    bar->lblCurFuel = Part<TextMesh>();
    bar->lblCurFuelFormatString = "{0}/{1}";
    root->Active(true);
    ProfileInfo::Fuel(3.5);

    EXPECT_EQ(*bar->lblCurFuel->text, "3/12");  // the large tank's cans, although the player's tank holds 10
    EXPECT_EQ(root->Child("Can_02")->Get<Sprite>()->colour.a, 1);
    EXPECT_EQ(root->Child("Can_03")->Get<Sprite>()->colour.a, 0);
    EXPECT_NEAR(root->Child("Can_03")->World().Point({1, 0, 0}).y, 1, 1e-4) << "a quarter of the dial's way round";
}

TEST_F(Fuel, TheWindowCountsToTheNextCanAndToTheFullTank) {
    const auto window = root->Add<RefillGasTank>();
    window->timer = Part<TextMesh>();
    window->inviteBonusValue = Part<TextMesh>();
    root->Active(true);

    // When the tank is full, the seconds until it is full keep their last value, because nobody asks for them. Halves are rounded to
    // the even second.
    const struct {
        int secondsACan;
        double fuel;
        const char* nextCan;
        int fullTank;
    } cases[] = {{60, 3.25, "0:45", 405}, {605, 9, "10:05", 605}, {61, 0.5, "0:30", 580}, {61, 10, "0:00", 580}};
    for (const auto& one : cases) {
        GameData::refuellingTime = one.secondsACan;
        ProfileInfo::Fuel(one.fuel);
        Dispatcher::Send(EventId::TimerTick, EventInfo_I());
        EXPECT_EQ(*window->timer->text, one.nextCan);
        EXPECT_EQ(RefillGasTank::RefillSecondsRemainingFull(), one.fullTank);
    }
}
