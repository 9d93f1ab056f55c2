/*
 * Tests the hangar's tutorial steps off the usual path: steps already done, items that cannot be
 * had, and a shop that is filled again. StartAt must come first, as it starts a server at the
 * given tutorial, enters the hangar and loads the template that Add makes steps from. The tests
 * then change the static profile, shop selection or active page, and check which steps show
 * themselves. Steps react to events and page changes, so a change to the profile is followed by
 * one of these or by a direct call.
 */
#include "game/foundation/events/Dispatcher.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/TutorialProgress.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/shop/bodykits/PatternShop.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/tutorial/hangar/PatternTutorials.h"
#include "game/tutorial/hangar/TutorialsController.h"
#include "game/tutorial/hangar/VehicleTutorials.h"
#include "tests/game/hangar/WholeGame.h"

// The round first-hour plays the usual way through the steps. These tests cover the other ways.
namespace {
struct HangarSteps : WholeGame {
    std::optional<GameServerProgram> server;
    Ref<SceneObject> holderTemplate;

    // An ASSERT that fails here leaves this function but not the test that called it.
    void StartAt(Tutorials tutorial) {
        server.emplace(/*content=*/nullptr, int(tutorial));
        ASSERT_TRUE(EnterHangar(*server));
        // The task is not awaited, since this is no coroutine; the loop in Await runs frames until
        // the template has arrived.
        LoadHolder();
        ASSERT_TRUE(Await([&] { return bool(holderTemplate); }));
    }
    Task<> LoadHolder() {
        holderTemplate =
            co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle("tutorials"), "TutorialHolder");
    }
    template <class Step>
    Ref<Step> Add() {
        const auto step = TutorialsController::InstantiateTutorial<Step>(holderTemplate, &TutorialsController::Instance->object);
        // Gives the new step some frames to set itself up before a test looks at it.
        Settle();
        return step;
    }
    static void Settle() {
        for (int frame = 0; frame < 10; ++frame) StepFrame(0.02);
    }
    // Looks at the wrapper inside the holder, since a hidden step still exists and can show itself
    // again.
    static bool Shows(const Ref<Component>& step) { return step->object.Get<TutorialHolder>()->wrapper->Shown(); }
    static size_t ArrowsIn(const Ref<Component>& shop) {
        return std::ranges::count_if(shop->object.Below(), [](const auto& part) { return part->name == "ArrowPointerWrapper"; });
    }
};

TEST_F(HangarSteps, WhatThePlayerHasDoneAlreadyIsTickedOff) {
    StartAt(Tutorials::goToBattle);
    // Everything before the pattern step is now done in some way: the armor upgrade is in the
    // profile, the battle is marked as accomplished, and the purchase is announced by an event.
    ProfileInfo::InstalledVehicleUpgrades()->SetModuleLevel(ModuleType::Armor, 1);
    ProfileInfo::accomplishedTutorials[Tutorials::goToBattle] = true;
    Dispatcher::Send(EventId::VehicleBought, EventInfo_I(2));  // before that step's turn
    TutorialsController::Instance->Init();
    ASSERT_TRUE(Await([] { return bool(BuyPatternTutorial::Instance); }));
    Settle();
    // The earlier Init calls must not have left a second copy of the step.
    EXPECT_EQ(TutorialsController::Instance->object.GetBelow<BuyPatternTutorial>().size(), 1u);

    // With a camouflage fitted the last step is done too, so Init finds nothing left to teach and
    // the controller goes away.
    ProfileInfo::InstalledVehicleUpgrades()->SetCamouflageById(GameData::patternsSortedByPosition[0]->id);
    TutorialsController::Instance->Init();
    EXPECT_TRUE(Await([] { return !TutorialsController::Instance; }));
    EXPECT_EQ(ProfileInfo::TutorialIndex(), GameServerProgram::allTutorials);
}

TEST_F(HangarSteps, OnlyACamouflageThatCanBeHadIsPointedAt) {
    StartAt(Tutorials::buyCamouflage);
    const auto select = Add<SelectPatternTutorial>();  // the controller makes the others itself
    const auto& patterns = GameData::patternsSortedByPosition;
    const auto forVips = std::ranges::find_if(patterns, [](const auto& pattern) { return pattern->IsForVip(); });
    // The iterator is dereferenced below, so the test must stop here if no pattern is for VIPs.
    ASSERT_NE(forVips, patterns.end());
    GUIPager::SetActivePage("PatternShop");

    // The player can select this pattern but not have it, so the buying step stays hidden and the
    // selecting step keeps pointing. With the needed pattern the two change places.
    PatternShop::Instance->SelectItem((*forVips)->id);
    EXPECT_FALSE(Shows(BuyPatternTutorial::Instance));
    EXPECT_TRUE(Shows(select));
    PatternShop::Instance->SelectItem(GoToPatternShopTutorial::NeededPatternCellId);
    EXPECT_TRUE(Shows(BuyPatternTutorial::Instance));
    EXPECT_FALSE(Shows(select));

    EXPECT_TRUE(ProfileInfo::IsTutorTeaching());
    // With no money left the step has nothing to lead to. The page change that follows makes it
    // look again, and it ends the teaching instead of holding the player.
    ProfileInfo::silver = ProfileInfo::gold = 0;
    GUIPager::SetActivePage("MainMenu");
    EXPECT_FALSE(Scenes::Find("GoToPatternShopTutorial")->Get<Tutorial>()->IsActive());
    EXPECT_FALSE(ProfileInfo::IsTutorTeaching());
}

TEST_F(HangarSteps, TheVehicleStepsLeadToOneThatCanBePaidFor) {
    StartAt(Tutorials::buyVehicle);
    const auto goTo = Add<GoToVehicleShopTutorial>();
    // Plenty of money, so the level is what keeps every vehicle out of reach.
    ProfileInfo::silver = 1000000;
    goTo->CheckMoney();
    EXPECT_FALSE(GoToVehicleShopTutorial::HasEnoughMoneyToBuyVehicle) << "none is open at the player's level";

    ProfileInfo::Experience(100000);
    const auto select = Add<SelectVehicleTutorial>();
    const auto buy = Add<BuyVehicleTutorial>();
    const auto toBattle = Add<GoToBattleAfterBuyingVehicleTutorial>();
    // The needed vehicle is chosen anew here, now that the level allows some.
    goTo->Refresh();
    EXPECT_TRUE(Shows(goTo));
    const int needed = GoToVehicleShopTutorial::NeededShopVehicleCellId;
    // Guards the calls of at below, which throw for an unknown id.
    ASSERT_TRUE(GameData::vehicleInfos.contains(needed));
    EXPECT_TRUE(GameData::vehicleInfos.at(needed)->price->PlayerHasThisMoney());
    EXPECT_TRUE(GameData::vehicleInfos.at(needed)->IsAvailableByLevel());

    GUIPager::SetActivePage("VehicleShopWindow");
    // When the shop is filled again, it gets no second arrow.
    for (int twice = 0; twice < 2; ++twice) Dispatcher::Send(EventId::VehicleShopFilled);
    Settle();
    EXPECT_EQ(ArrowsIn(VehicleShop::Instance), 1u);
    EXPECT_FALSE(Shows(buy));
    VehicleShop::Instance->SelectItem(needed);
    // Selecting the needed vehicle removes the arrow in the shop, and the buying step takes over.
    EXPECT_EQ(ArrowsIn(VehicleShop::Instance), 0u);
    EXPECT_TRUE(Shows(buy));

    // Ownership is recorded before the event is sent, so whoever hears of the purchase already
    // finds the vehicle in the profile.
    ProfileInfo::vehicleUpgrades[needed] = Shared<VehicleUpgrades>::Make(needed);
    Dispatcher::Send(EventId::VehicleBought, EventInfo_I(needed));
    GUIPager::SetActivePage("MainMenu");
    EXPECT_TRUE(Shows(toBattle));
    EXPECT_FALSE(toBattle->DidThisBefore());
    // After the purchase the step that leads to battle stands alone, so the player gets one
    // direction at a time.
    EXPECT_FALSE(Shows(goTo) || Shows(select) || Shows(buy));
}
}
