#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "engine/input/BackKey.h"
#include "engine/objects/Frame.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/pages/IQueueablePage.h"
#include "game/link/analytics/GoogleAnalytics.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/HangarVisit.h"

namespace {
struct QueuedPage : Component, IQueueablePage {
    std::string heard;
    void BeforeActivation() override { heard += "before " + GUIPager::ActivePageName(); }
    void Activated() override { heard += ", then " + GUIPager::ActivePageName(); }
};

// A hangar with the pages MainMenu, A, B and C, each of one object.
struct Pager : testing::Test, Tracked {
    Pager() {
        SceneObject::Create("Analytics")->Add<GoogleAnalytics>();
        const auto hangar = SceneObject::Create("Hangar");
        hangar->Active(false);
        pager = hangar->Add<GUIPager>();
        for (const char* name : {"MainMenu", "A", "B", "C"}) {
            GUIPager::Page page;
            page.name = name;
            page.objects = {SceneObject::Create(name)};
            page.queueablePage = page.objects[0];
            pager->pages.push_back(page);
        }
        hangar->Active(true);
        Dispatcher::Subscribe(EventId::PageChanged, this, &Pager::Changed);
    }
    ~Pager() override { Frame::DestroyEverything(); }

    void Changed(const PageChange& change) { changes += change.last + ">" + change.page + " "; }
    std::string Shown() const {
        std::string shown;
        for (auto& page : pager->pages)
            if (page.objects[0]->Active()) shown += page.name;
        return shown;
    }
    // An unknown name leads to the main menu only if there is a hangar.
    void OpenHangar() {
        const auto sleeping = SceneObject::Create("Controller");
        sleeping->Active(false);
        HangarVisit::current = sleeping->Add<HangarVisit>();
    }

    Log::Record log;
    Ref<SceneObject> bus = SceneObject::Create("Dispatcher");
    Ref<Dispatcher> dispatcher = bus->Add<Dispatcher>();
    Ref<GUIPager> pager;
    std::string changes;
};
}

TEST_F(Pager, ShowsOnePageAndKnowsTheWayBack) {
    EXPECT_EQ(Shown(), "");
    GUIPager::SetActivePage("MainMenu");
    GUIPager::SetActivePage("A", {.WindowData = ParamDict().Add("Tab", 2)});
    GUIPager::SetActivePage("A", {.WindowData = ParamDict().Add("Tab", 3)});  // it is open already
    EXPECT_EQ(GUIPager::ActivePage()->WindowData.Value<int>("Tab"), 2);
    EXPECT_EQ(changes, ">MainMenu MainMenu>A ");

    struct Case {
        std::vector<std::pair<const char*, bool>> opened;  // page, whether it is added to the history
        std::vector<const char*> back;
    };
    const Case cases[] = {
        {{{"A", true}, {"B", true}}, {"A", "MainMenu"}},
        {{{"A", true}, {"B", false}, {"C", true}}, {"A", "MainMenu"}},
        {{{"A", true}, {"B", false}}, {"A", "MainMenu"}},
    };
    for (const auto& [opened, back] : cases) {
        GUIPager::ToMainMenu();
        EXPECT_TRUE(GUIPager::PagesHistory.empty());
        for (const auto& [name, inHistory] : opened) GUIPager::SetActivePage(name, {.AddToHistory = inHistory});
        for (const char* expected : back) {
            GUIPager::Back();
            EXPECT_EQ(Shown(), expected);
        }
    }
}

TEST_F(Pager, AnUnknownPageLeadsToTheMainMenuAndNeverRoundInCircles) {
    GUIPager::SetActivePage("MainMenu");
    OpenHangar();
    GUIPager::SetActivePage("Nowhere");
    EXPECT_EQ(Shown(), "MainMenu");  // though it was the active one already
    EXPECT_TRUE(log.Has(Log::Level::Error, "There is no page with name Nowhere in pager. Go to MainMenu"));

    pager->pages[0].name = "Lost";
    GUIPager::SetActivePage("Nowhere");
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(log.Has(Log::Level::Error, "There is no page with name MainMenu in pager"));
}

TEST_F(Pager, AHandlerMayOpenAnotherPageDuringTheChange) {
    GUIPager::OnPageChange += {this, [](std::string, std::string now) {
                                   if (now == "A") GUIPager::SetActivePage("B");
                               }};
    GUIPager::SetActivePage("MainMenu");
    GUIPager::SetActivePage("A");
    EXPECT_EQ(Shown(), "B");
    EXPECT_EQ(GUIPager::ActivePageName(), "B");
}

TEST_F(Pager, QueuedPagesWaitForTheMainMenuAndActionsForThem) {
    const auto listener = pager->pages[1].objects[0]->Add<QueuedPage>();
    int actions = 0;
    GUIPager::EnqueueAction({this, [&] { ++actions; }});
    GUIPager::EnqueuePage("A");
    GUIPager::EnqueuePage("B");
    GUIPager::EnqueuePage("Nowhere");
    EXPECT_TRUE(log.Has(Log::Level::Error, "Pages doesn't have Nowhere page"));
    EXPECT_TRUE(GUIPager::QueueContainsPage("B"));

    GUIPager::SetActivePage("C");
    Dispatcher::Send(EventId::OnReadyToStartWindowsQueue);
    for (const char* expected : {"A", "B"}) {
        // The queue has a turn in each frame, so three frames are more than it needs.
        for (int i = 0; i < 3; ++i) StepFrame();
        EXPECT_NE(Shown(), expected);
        GUIPager::ToMainMenu();
        for (int i = 0; i < 3; ++i) StepFrame();
        EXPECT_EQ(Shown(), expected);
        EXPECT_EQ(actions, 0);
    }
    EXPECT_EQ(listener->heard, "before MainMenu, then A");
    GUIPager::ToMainMenu();
    {
        const Tracked systemScreen;  // lies over the game and keeps the Back key to itself
        BackKey::Claim({&systemScreen, [] {}});
        for (int i = 0; i < 3; ++i) StepFrame();
        EXPECT_EQ(actions, 0);
    }
    for (int i = 0; i < 3; ++i) StepFrame();
    EXPECT_EQ(actions, 1);
}
