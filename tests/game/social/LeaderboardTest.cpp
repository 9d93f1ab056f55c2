#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/PanelSwitch.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameDataClock.h"
#include "game/social/climbing/ScoresAnimationController.h"
#include "game/social/climbing/ScoresAnimationManager.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresItem.h"
#include "game/social/leaderboards/ScoresPage.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/tournament/WeeklyAwards.h"
#include "game/startup/Loading.h"
#include "harness/ReadyStore.h"
#include "tests/game/hangar/WholeGame.h"

using namespace Bravik::Scores::Animation;

// Rows with these places; the player has `ownPlace`. The names begin with the code for red, and must be shown as written.
static Json Board(const std::vector<int>& places, int ownPlace) {
    Json rows = Json::array();
    for (const int place : places)
        rows.push_back({{"id", place == ownPlace ? ProfileInfo::profileId : 9000 + place},
                        {"place", place},
                        {"score", 1000 - place},
                        {"nickName", "^CFF0000FFRed"}});
    return {{"leaderBoard", rows}};
}

TEST(Climbs, ThosePastVisibleRowsComeFirstThenTheLargerShare) {
    // In the world's list the player comes last, and so has passed nobody there. Of the others, 2 places of 4 are a larger share than 10 of
    // 50. In the region the player hasn't climbed, and they have no clan.
    const Json boards{{"week", {{"world", Board({1, 2}, 2)}, {"country", Board({40, 41}, 40)}, {"city", Board({2, 3}, 2)}}}};
    const auto gain = [](const char* area, int from, int to) { return LeaderboardDelta{"week", area, {from, 0}, {to, 0}, {}}; };
    const auto ordered = ScoresAnimationManager::GetDeltasToShow(
        {gain("world", 90, 2), gain("country", 50, 40), gain("city", 4, 2), gain("region", 3, 3), gain("clans", 9, 1)}, boards, {});

    std::vector<std::string> shown;
    for (const auto& delta : ordered) shown.push_back(delta.area + " " + ToString(*delta.animation));
    EXPECT_EQ(shown, (std::vector<std::string>{"city ChangePlace", "country ChangePlace", "world TransitionNumbers"}));
}

struct Leaderboards : WholeGame {
    const GameServerProgram server;

    void SetUp() override {
        UseRegions({"Europe"}, server.Address(), server.SigningKey());
        Loading::GotoLoadingScene();
        const auto isReady = [] { return ScoresController::Instance && ScoresController::Instance->IsScoresReceived; };
        ASSERT_TRUE(Await([&] { return isReady() && !BravikSplashScreen::IsShowed(); }));
    }
};

TEST_F(Leaderboards, OnlyAPlayerWhoHasGainedPointsHasClimbed) {
    auto ownRows = ScoresController::Instance->HighlightedItemByAreaByTime();
    const auto row = ownRows.at("week").at("world");
    ASSERT_TRUE(row);
    const auto climbs = [&](int place, int score) {
        row->Place(place);
        row->Score(score);
        return std::ranges::count(ScoresAnimationManager::LeaderboardDeltas(), "world", &LeaderboardDelta::area);
    };
    climbs(9, 100);
    ScoresAnimationManager::SaveOldLeaderboardItems();
    EXPECT_EQ(climbs(7, 100), 0) << "others have gone";
    EXPECT_EQ(climbs(7, 110), 1);
    ++ProfileInfo::profileId;
    EXPECT_EQ(climbs(7, 110), 0) << "somebody else has logged in";
}

TEST_F(Leaderboards, EveryClimbEndsInTheNewStandingEvenWhenFramesAreLong) {
    struct Case {
        int from, to;
        Animation kind;
    };
    const std::vector<int> places{1, 2, 3, 9, 10, 11, 12, 13};
    const auto window = ScoresAnimationManager::Instance->windowsTemplate->Copy()->Get<ScoresAnimationController>();
    for (const auto [from, to, kind] :
         {Case{12, 9, Animation::ChangePlace}, {500, 1, Animation::ChangePlace}, {50, 13, Animation::TransitionNumbers}}) {
        SCOPED_TRACE(from);
        const Json boards{{"week", {{"world", Board(places, to)}}}};
        ASSERT_TRUE(window->Init(boards, {}, {"week", "world", {from, 5}, {to, 1000 - to}, kind}));
        const auto page = window->scrollableArea->contentContainer->Get<ScoresPage>();
        EXPECT_EQ(page->HighlightedItem()->Place(), from);

        window->Show();
        for (int i = 0; i < 100 && window->IsAnimating(); ++i) StepFrame(0.25f);
        ASSERT_FALSE(window->IsAnimating());
        StepFrame(0.25f);  // the last row that the player has passed may still slide down

        const float step = page->ItemHeight() + ScoresController::Instance->spaceBetweenItems;
        int slot = 0;
        for (const auto& [id, row] : page->PageItems()) {
            EXPECT_NEAR(row->object.pose.position.y, -step * slot, 0.01);
            EXPECT_NEAR(row->object.pose.scale.y, 1, 0.001);
            EXPECT_EQ(row->Place(), places[slot]);
            EXPECT_EQ(row->Score(), 1000 - places[slot++]);
            EXPECT_TRUE(row->nameLabel->text->ends_with(TextMesh::Plain("^CFF0000FFRed")));
        }
    }
}

TEST_F(Leaderboards, TheMadeUpClimbPlaysInTheQueuedWindow) {
    ScoresController::ScoresData["allTime"]["world"] = Board({1, 2, 3}, 1);
    ScoresAnimationManager::Instance->TestScoresAnimation();
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "ScoresAnimation"; }));
    const auto window = Scenes::FindAll<ScoresAnimationController>(HiddenToo).at(0);
    const auto row = window->scrollableArea->contentContainer->Get<ScoresPage>()->HighlightedItem();
    EXPECT_EQ(row->Place(), 50);  // TestScoresAnimation lets the player climb from there
    for (int i = 0; i < 100 && window->IsAnimating(); ++i) StepFrame(0.25f);
    EXPECT_EQ(row->Place(), 1);
}

TEST_F(Leaderboards, TheWeeksPrizesNameTheWeeksPlaceWhicheverBoardIsOpen) {
    const auto box = ScoresController::Instance;
    for (auto [period, areas] : box->HighlightedItemByAreaByTime()) areas.at("world")->Place(period == "week" ? 9 : 1);
    box->topSwitcher->switchTo("world");
    for (const char* period : {"week", "allTime"}) {
        box->leftSwitcher->switchTo(period);
        EXPECT_EQ(box->MyPlace(), 9) << period;
    }
}

TEST_F(Leaderboards, AWeekThatHasEndedAsksForTheNext) {
    GameData::weeklyTournamentEndTime = 1;
    Dispatcher::Send(EventId::TimerTick, EventInfo_I());
    EXPECT_TRUE(Await([] { return GameData::weeklyTournamentEndTime > GameData::CorrectedCurrentTimeStamp(); }));
}

TEST_F(Leaderboards, AnAwardBehindABadOneIsStillShown) {
    ProfileInfo::weeklyAwardsDict = ParseJson(R"({"world": [{"place": 0}, 7],
        "country": [{"id": "d", "place": 3, "name": "Chile", "price": {"currency": "Gold", "value": 25}}]})");
    GUIPager::PagesQueue.clear();
    GUIPager::SetActivePage("MainMenu");
    Dispatcher::Send(EventId::AfterHangarInit);
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "WeeklyAwards"; }));

    const auto page = WeeklyAwards::Instance;
    EXPECT_EQ(*page->regionLabel->text, "Chile");
    EXPECT_EQ(*page->awardForPlace.awardAmount->text, "25");
    page->TakeWeeklyAwardsBtn();
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    EXPECT_TRUE(log.Has(Log::Level::Error, "reading a won award failed"));
}

TEST_F(Leaderboards, AwardsAreShownOnceEachWhereverTheirPageLed) {
    const Json awards = ParseJson(R"({"world": [{"id": "a", "place": 2, "price": {"currency": "Gold", "value": 30}}],
        "country": [{"id": "b", "place": 1, "name": "Chile", "price": {"currency": "Gold", "value": 25}}]})");
    ProfileInfo::weeklyAwardsDict = awards;
    GUIPager::PagesQueue.clear();
    GUIPager::SetActivePage("MainMenu");
    Dispatcher::Send(EventId::AfterHangarInit);
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "WeeklyAwards"; }));
    GUIPager::SetActivePage("LinkAccountPage", {.AddToHistory = false});
    GUIPager::SetActivePage("WeeklyAwards");
    GUIPager::ToMainMenu();
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "WeeklyAwards"; }));
    EXPECT_EQ(*WeeklyAwards::Instance->regionLabel->text, "Chile");
    EXPECT_TRUE(GUIPager::PagesQueue.empty());

    // Awards that come with a later copy of the profile wait until the player has read this one. The copy may still hold awards that
    // they have seen.
    ProfileInfo::weeklyAwardsDict = awards;
    ProfileInfo::weeklyAwardsDict["country"].push_back(
        ParseJson(R"({"id": "c", "place": 2, "name": "Peru", "price": {"currency": "Gold", "value": 9}})"));
    Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
    EXPECT_EQ(*WeeklyAwards::Instance->regionLabel->text, "Chile");
    WeeklyAwards::Instance->TakeWeeklyAwardsBtn();
    EXPECT_EQ(*WeeklyAwards::Instance->regionLabel->text, "Peru");
}
