#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/objects/Scenes.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ToggleButton.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pictures/AtlasesManager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/ChooseServerButton.h"
#include "game/gui/windows/MessageBox.h"
#include "game/gui/windows/ServerChooser.h"
#include "game/gui/windows/WaitingIndicatorBase.h"
#include "game/gui/windows/WaitingIndicatorWrapper.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hangar/settings/Settings.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/options/GameData.h"
#include "game/social/menus/ContextMenu.h"
#include "game/startup/Loading.h"
#include "harness/ReadyStore.h"
#include "tests/game/hangar/WholeGame.h"

using Bravik::Loading::ChooseServerButton;
using Bravik::Loading::ServerChooser;

TEST_F(WholeGame, StartsIntoTheHangarAndFindsItAgain) {
    const GameServerProgram server;
    ASSERT_TRUE(EnterHangar(server));

    // 1. The hangar shows the player's name, level and money.
    EXPECT_EQ(Text("Hangar2D/TopBar/Player/Name"), ProfileInfo::PlayerName());
    EXPECT_EQ(Text("Hangar2D/TopBar/Player/Level"), "1");
    EXPECT_EQ(Text("Hangar2D/TopBar/Money/Silver/Amount"), "5,000");
    EXPECT_EQ(ProfileInfo::launchesCount, 2);  // a new player's profile says 1

    // 2. Every button of the menu leads somewhere and back. A sale that has begun meanwhile shows on its shop's button.
    for (const auto& [id, decal] : GameData::decalInfos) decal->discount = {};
    auto& sale = GameData::vehicleInfos[2]->discount = Shared<Bravik::DiscountInfo>::Make();
    sale->val = 30;
    sale->endTime = GameData::CorrectedCurrentTimeStamp() + 1000;
    for (const auto& [button, page] : std::map<std::string, std::string>{{"btnShopWindow", "VehicleShopWindow"},
                                                                         {"btnArmory", "Armory"},
                                                                         {"btnPattern", "PatternShop"},
                                                                         {"btnDecal", "DecalShop"},
                                                                         {"btnBank", "Bank"},
                                                                         {"btnBuyVip", "Bank"}}) {
        Tap(button);
        EXPECT_EQ(GUIPager::ActivePageName(), page);
        Tap("btnBack");
        EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    }

    EXPECT_EQ(*Scenes::Find("btnShopWindow")->Child("Sale/Mark/Percent")->Get<TextMesh>()->text, "-30%");
    EXPECT_FALSE(Scenes::Find("btnDecal")->Child("Sale/Mark")->Active());

    // 3. A confirmed setting is kept, a cancelled one isn't.
    Tap("btnSettings");
    Settings::Instance->invert->IsOn(true);
    Settings::Instance->Submit();
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    EXPECT_TRUE(ProfileInfo::isInvert);
    Tap("btnSettings");
    Settings::Instance->invert->IsOn(false);
    Settings::Instance->Cancel();
    EXPECT_TRUE(Settings::Instance->invert->IsOn());

    // 4. The tank fills while the device is asleep. A level reached in the hangar is celebrated there, and a new day offers new quests.
    ProfileInfo::Fuel(3);
    StepFrame(2.5 * GameData::refuellingTime);
    EXPECT_TRUE(Await([] { return ProfileInfo::Fuel() > 5.4; })) << ProfileInfo::Fuel();
    GUIPager::mutedPages.clear();  // WholeGame keeps such pages away
    ProfileInfo::lastLevelUpAward = 0;
    const auto quests = Scenes::Find("btnQuests"), doubleExperience = HangarController::Instance->doubleExpWrapper;
    quests->Active(false);  // yesterday's are done
    doubleExperience->Active(false);
    Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
    EXPECT_TRUE(quests->Active());
    EXPECT_TRUE(doubleExperience->Active());
    EXPECT_TRUE(Await([] { return GUIPager::ActivePageName() == "LevelUpAward"; }));

    // 5. If the answer that announced the new day was lost, the game asks later.
    ProfileInfo::nextDayServerTime = 1;
    // It asks at a random moment within 20 seconds, so that not all players ask at midnight.
    for (int second = 0; second < 25; ++second) StepFrame(1);
    EXPECT_TRUE(Await([] { return ProfileInfo::nextDayServerTime > 1; }));

    // 6. What the player did in a battle counts, even if they lost the connection to it.
    BattleStatisticsManager::BattleStats()[BattleCounter::ConnectionFailed] = 1;
    BattleStatisticsManager::BattleStats()[BattleCounter::Frags] = 2;
    Loading::LoadScene("");  // the hangar
    EXPECT_TRUE(Await([] { return BattleStatisticsManager::OverallBattleStats()["TotalFrags"] == 2; }));

    // 7. A scene that is asked for while another one wakes is loaded, too. Objects that outlast scenes are made only once.
    const auto splash = BravikSplashScreen::Instance;
    Dispatcher::Subscribe(EventId::AfterLocalizationLoad, &*splash, [] {
        if (Scenes::ActiveName() == "scnh_dv_standart") Loading::LoadScene("scnh_dv_premium");
    });
    Loading::LoadScene("");
    ASSERT_TRUE(Await([] { return Scenes::ActiveName() == "scnh_dv_premium" && HangarController::IsReady(); }));
    EXPECT_EQ(Loading::PreviousScene(), "scnh_dv_standart");
    EXPECT_EQ(Scenes::FindAll<BravikSplashScreen>(HiddenToo).size(), 1);
    EXPECT_EQ(Scenes::FindAll<MessageBox>(HiddenToo).size(), 1);
    EXPECT_EQ(Scenes::FindAll<GameData::GameData>(HiddenToo).size(), 1);
}

TEST_F(WholeGame, TheBackKeyClosesAPageUnlessItNeedsAnAnswer) {
    const GameServerProgram server;
    ASSERT_TRUE(EnterHangar(server));
    const auto pressBack = [] {
        for (const auto kind : {RawEvent::Kind::KeyDown, RawEvent::Kind::KeyUp}) {
            RawInput::Take({kind, int(Key::Escape)});
            RawInput::NextFrame();
            InputMap::Update();
            StepFrame();
        }
    };
    const auto menuOfARow = Scenes::FindAll<Tanks::ContextMenu>().at(0);
    menuOfARow->wrapper->Active(true);
    pressBack();
    EXPECT_FALSE(menuOfARow->wrapper->Active());
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");

    for (const auto& [page, next] : std::map<std::string, std::string>{{"MainMenu", "QuitGame"},
                                                                       {"QuitGame", "MainMenu"},
                                                                       {"VehicleShopWindow", "MainMenu"},
                                                                       {"FortunePage", "MainMenu"},
                                                                       {"Settings", "MainMenu"},
                                                                       {"DailyBonus", "DailyBonus"},
                                                                       {"EULAInfoPage", "EULAInfoPage"},
                                                                       {"EnterName", "EnterName"},
                                                                       {"UpdateGame", "UpdateGame"}}) {
        GUIPager::SetActivePage("MainMenu");
        GUIPager::SetActivePage(page);
        pressBack();
        EXPECT_EQ(GUIPager::ActivePageName(), next) << page;
    }
}

// The old hangar is full of the last player's boards, friends, messages and supplies.
TEST_F(WholeGame, APlayerWhoLogsInToAnAccountGetsANewHangar) {
    const GameServerProgram server;
    ASSERT_TRUE(EnterHangar(server));
    const auto ofGuest = HangarController::Instance;
    ProfileInfo::profileId = 99;                // as if another player had been here
    ProfileInfo::lastProfileSaveTimestamp = 5;  // so that the game server sends its player's profile
    ProfileInfo::SaveToServer();
    EXPECT_TRUE(Await([&] { return !ofGuest && HangarController::IsReady(); }));
}

// The game server refuses every battle until the player has accepted the terms.
TEST_F(WholeGame, TheTermsComeBackUntilTheyAreAccepted) {
    const GameServerProgram server;
    ASSERT_TRUE(EnterHangar(server));
    const auto isAsked = [] { return GUIPager::ActivePageName() == "EULAInfoPage"; };
    ProfileInfo::EULA = false;
    for (int refusal = 0; refusal < 2; ++refusal) {  // each queues the page once more, and one acceptance ends both
        GUIPager::SetActivePage("EULAInfoPage");
        GUIPager::SetActivePage("EnterName");  // in place of an answer
    }
    GUIPager::ToMainMenu();
    ASSERT_TRUE(Await(isAsked));
    Tap("btnAccept");
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "MainMenu" && GUIPager::ActionsQueue.empty(); }));
    StepFrame();
    EXPECT_FALSE(isAsked());
}

// In battle, games of different versions never meet, so the player is advised to update.
TEST_F(WholeGame, OfAnotherVersionThanTheServerOffersAnUpdateAndGoesOn) {
    const GameServerProgram server;
    UseRegions({"Europe"}, server.Address(), server.SigningKey());
    Loading::GotoLoadingScene();
    ASSERT_TRUE(Await([] { return bool(GameData::instance); }));
    const std::string rooms = GameManager::NetRoomVersion();
    GameData::instance->playerBundleVersion = "1.1";
    EXPECT_NE(GameManager::NetRoomVersion(), rooms);
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "UpdateGame"; }));
    EXPECT_FALSE(Scenes::Find("btnQuit"));
    Tap("btnLater");
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST_F(WholeGame, AsksForTheRegionOnceAndRecommendsTheFastest) {
    Preferences::SetText("GUID", "old-device");
    UseRegions({"Asia", "Europe"}, "http://127.0.0.1:9", "key");
    Preferences::SetInt(ServerChooser::PREFS_KEY, 5);  // a region that no longer exists
    Log::MayTell({"connect to server"});
    Loading::GotoLoadingScene();

    // 1. An id from the time before there were regions belongs to Europe, and so does its player.
    ASSERT_TRUE(Await([] { return ServerChooser::CurrentServer.has_value(); }));
    EXPECT_EQ(ServerChooser::CurrentServer->region, WorldRegion::Europe);
    EXPECT_EQ(Preferences::GetText("GUID_Europe"), "old-device");
    EXPECT_FALSE(Preferences::Has("GUID"));

    // 2. Without a choice the player is asked.
    ServerChooser::ClearChoose();
    Loading::GotoLoadingScene();
    StepFrame();
    const auto chooser = Scenes::FindFirst<ServerChooser>();
    ASSERT_TRUE(Await([&] { return chooser->wrapper->Active(); }));
    EXPECT_FALSE(BravikSplashScreen::IsShowed());

    std::vector<Ref<ChooseServerButton>> rows;
    for (const auto& item : chooser->factory->Items()) rows.push_back(item.As<ChooseServerButton>());
    ASSERT_EQ(rows.size(), 2);
    const auto recommended = [&](int first, int second) {
        rows[0]->Ping = first;
        rows[1]->Ping = second;
        chooser->OnServerPingReceived();
        return std::pair(rows[0]->IsRecommended(), rows[1]->IsRecommended());
    };
    EXPECT_EQ(recommended(ChooseServerButton::notMeasured, 300), std::pair(false, true));
    EXPECT_EQ(recommended(80, 80), std::pair(true, false));

    rows[0]->OnClick();  // whether or not it answered
    EXPECT_EQ(ServerChooser::CurrentServer->region, WorldRegion::Asia);
    EXPECT_EQ(Preferences::GetInt(ServerChooser::PREFS_KEY), int(WorldRegion::Asia));
    EXPECT_TRUE(BravikSplashScreen::IsShowed());
}

TEST_F(WholeGame, TellsWhenThereIsNoServer) {
    UseRegions({}, "", "key");
    Loading::GotoLoadingScene();
    ASSERT_TRUE(Await([] { return MessageBox::IsShown(); }));
    EXPECT_TRUE(log.Has(Log::Level::Error, "The game can't go on: The game doesn't know any servers."));
    EXPECT_TRUE(log.Has(Log::Level::Error, "No any server available"));
}

TEST_F(WholeGame, ShowsThatItIsBusyWhereverThatIs) {
    UseRegions({}, "", "key");  // without a server the game stays at its splash screen
    Loading::GotoLoadingScene();
    ASSERT_TRUE(Await([] { return MessageBox::IsShown(); }));
    for (const char* known : {"No any server available", "The game can't go on"}) EXPECT_TRUE(log.Has(Log::Level::Error, known));
    const auto indicator = BravikSplashScreen::Instance->WaitingIndicator;
    const auto page = SceneObject::Create("Page");

    BravikSplashScreen::SetActiveWaitingIndicator(true, page, Vec3{5, 0, 0});
    EXPECT_EQ(indicator->wrapper->object.Parent(), page);
    EXPECT_EQ(indicator->wrapper->object.pose.position, (Vec3{5, 0, 0}));
    page->Destroy();
    StepFrame();
    ASSERT_TRUE(indicator->wrapper);  // a new one
    EXPECT_FALSE(indicator->IsShowed());
    BravikSplashScreen::SetActiveWaitingIndicator(true);
    EXPECT_EQ(indicator->wrapper->object.Parent(), &indicator->object);
}

TEST(Atlases, BelongToThePlaceThatASceneIsNamedAfter) {
    const Log::Record log;
    EXPECT_EQ(AtlasesManager::GetSceneLocation("LoadingScene"), GameLocation::Loading);
    EXPECT_EQ(AtlasesManager::GetSceneLocation("scnh_dv_standart"), GameLocation::Hangar);
    EXPECT_EQ(AtlasesManager::GetSceneLocation("Battle_SciFiArena"), GameLocation::Battle);
    EXPECT_TRUE(log.Lines().empty());
    EXPECT_EQ(AtlasesManager::GetSceneLocation("other"), GameLocation::Loading);
    EXPECT_TRUE(log.Has(Log::Level::Error, "Unknown structure of scene name other"));
}
