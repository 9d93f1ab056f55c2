#include "engine/widgets/TextInput.h"
#include "engine/widgets/ToggleButtonGroup.h"
#include "game/battle/course/BattleInventory.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/inventory/ConsumablesInventoryPanel.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/hangar/inventory/SuperWeaponsInventoryPanel.h"
#include "game/hangar/maps/MapFramesCreator.h"
#include "game/hangar/maps/MapSelectionScrollbar.h"
#include "game/hangar/maps/MapSelector.h"
#include "game/hangar/maps/RoomInfoManager.h"
#include "game/hangar/settings/EnterNickName.h"
#include "game/hangar/settings/Settings.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/MapInfo.h"
#include "game/link/profile/ConsumableProfileData.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameDataClock.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/consumables/ConsumableKitInfoPage.h"
#include "game/shop/lots/Checkout.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "harness/ReadyStore.h"
#include "tests/game/hangar/WholeGame.h"

namespace {
// A new player has repair kits (1), mines (4) and shields (6) in their slots, and the machine gun (5).
struct Supplies : WholeGame {
    using Ids = std::vector<int>;
    std::optional<GameServerProgram> server;

    static constexpr int untilTheName = 1;  // tutorials done; the next one asks for the name
    void Start(int tutorialsDone = GameServerProgram::allTutorials) {
        server.emplace(/*content=*/nullptr, tutorialsDone);
        ASSERT_TRUE(EnterHangar(*server));
    }
    static Ref<SceneObject> BuyButton(int id) { return Scenes::Find("Consumable_" + std::to_string(id))->Child("btnBuy"); }
    static void Press(const Ref<SceneObject>& button) {  // as Tap does by name: what content has bound to it, then the code's handlers
        const auto item = button->Get<ClickableItem>();
        item->click(item);
        item->OnClick(item);
    }
    static void AwaitAnswer() {
        ASSERT_TRUE(Await([] { return !Checkout::IsBusy(); }));
    }
    static int Owned(int id) { return ConsumableInfo::GetInfo(id)->Count(); }
    static void PassSeconds(double seconds) {
        for (; seconds > 0; seconds -= 0.1) StepFrame(0.1);
    }
};
}

TEST_F(Supplies, SlotsOutlastThePageAndGoIntoBattle) {
    Start();
    GUIPager::SetActivePage(ConsumablesPage::PAGE);
    Tap("Slot_0");        // a tap empties it
    Tap("Consumable_4");  // takes the mines out of their slot
    Tap("Consumable_4");  // puts them into the first empty one
    Tap("Consumable_2");  // the player has none
    GUIPager::Back();
    EXPECT_EQ(ProfileInfo::consumableInventoryPanelItems, (Ids{4, -1, 6}));
    EXPECT_EQ(ProfileInfo::superWeaponsInventoryPanelItems, Ids{5});

    // Empty slots are filled with what the player owns. Supplies that have run out stay at home, even if no page has shown that.
    GUIPager::SetActivePage(ConsumablesPage::PAGE);
    ProfileInfo::consumableInventory[3].count = 1;
    Tap("Consumable_3");  // all slots are full, so the shields in the last one stay at home
    ProfileInfo::consumableInventory[5].deathTime = 1;
    Dispatcher::Send(EventId::WentToBattle);
    const auto taken = BattleInventory::GetBattleInventoryDic();
    // Ids, and how many of each.
    EXPECT_EQ(std::vector(taken.begin(), taken.end()), (std::vector<std::pair<int, int>>{{4, 3}, {1, 5}, {3, 1}}));
    EXPECT_EQ(BattleInventory::GetFirstWeaponId(), 0);
}

TEST_F(Supplies, ARentRunsOutBeforeThePlayersEyes) {
    Start();
    Tap("SuperWeaponSlot_0");  // in the main menu, this opens the page
    const auto timeLeft = Scenes::Find("Consumable_5")->Child("TimeLeft")->Get<TextMesh>();
    EXPECT_NE(*timeLeft->text, "");
    for (const bool isTakenOut : {true, false}) {
        Tap("Consumable_5");
        EXPECT_EQ(ConsumablesPage::Instance->superWeaponsInventoryPanel->HasEmptyCell(), isTakenOut);
    }

    ProfileInfo::consumableInventory[5].deathTime = 1;
    Dispatcher::Send(EventId::TimerTick, EventInfo_I());
    EXPECT_EQ(*timeLeft->text, "");
    EXPECT_TRUE(ConsumablesPage::Instance->superWeaponsInventoryPanel->HasEmptyCell());
    EXPECT_FALSE(ProfileInfo::HaveConsumable(5));
}

TEST_F(Supplies, ADoubleTapBuysOnceAndNothingIsFree) {
    Start();
    const int silver = ProfileInfo::Silver(), price = ConsumableInfo::GetInfo(3)->price.value;
    GUIPager::SetActivePage(ConsumablesPage::PAGE);
    Tap("Slot_1");
    Press(BuyButton(3));
    Press(BuyButton(3));
    Press(BuyButton(2));
    AwaitAnswer();
    EXPECT_EQ(ProfileInfo::Silver(), silver - price);
    EXPECT_EQ(Owned(3), 5) << "which are sold together";
    EXPECT_EQ(Owned(2), 0);
    EXPECT_TRUE(ConsumablesPage::Instance->inventoryPanel->HasFactoryItemWithContentId(3));

    // A kit fills an empty slot, too.
    Tap("Slot_0");
    const auto kitPage = Scenes::FindAll<ConsumableKitInfoPage>(HiddenToo).at(0);
    kitPage->Buy(1);
    AwaitAnswer();
    EXPECT_FALSE(ConsumablesPage::Instance->inventoryPanel->HasEmptyCell());

    ConsumableInfo::GetInfo(2)->price = {};
    Press(BuyButton(2));
    ConsumableKitInfo::GetInfo(1)->price.reset();
    ConsumableKitInfoPage::Open(ConsumableKitInfo::GetInfo(1));
    kitPage->Buy(1);
    EXPECT_FALSE(Checkout::IsBusy());
}

TEST_F(Supplies, ARefusalIsToldAndLeavesWhatTheServerHas) {
    Start();
    const int gold = ProfileInfo::Gold();
    ProfileInfo::gold = 1000;  // the game thinks that this is enough
    ConsumableKitInfoPage::Open(ConsumableKitInfo::GetInfo(5));
    const auto page = Scenes::FindAll<ConsumableKitInfoPage>(HiddenToo).at(0);
    Press(&page->btnBuy->object);
    EXPECT_FALSE(page->btnBuy->Activated());
    AwaitAnswer();

    EXPECT_TRUE(MessageBox::IsShown());
    EXPECT_TRUE(page->btnBuy->Activated());
    EXPECT_EQ(GUIPager::ActivePageName(), ConsumableKitInfoPage::PAGE);
    EXPECT_TRUE(Await([&] { return ProfileInfo::Gold() == gold; }));
    EXPECT_EQ(Owned(9), 0) << "which is in the kit";
}

TEST_F(Supplies, AKitFollowsItsSaleAndAsksForVip) {
    Start();
    const auto kit = ConsumableKitInfo::GetInfo(6);  // only VIPs may buy it
    const auto sale = kit->discount = Shared<Bravik::DiscountInfo>::Make();
    sale->val = 20;
    sale->endTime = GameData::CorrectedCurrentTimeStamp() + 1000;
    ConsumableKitInfoPage::Open(kit);
    const auto page = Scenes::FindAll<ConsumableKitInfoPage>(HiddenToo).at(0);
    const auto oldPrice = page->object.Child("Wrapper/Prices/Was");
    EXPECT_TRUE(oldPrice->Shown());

    sale->endTime = 1;
    Dispatcher::Send(EventId::DiscountStateChanged, DiscountChange{Bravik::EntityTypes::consumableKit, 6, false});
    EXPECT_FALSE(oldPrice->Shown());

    Press(&page->btnBuy->object);
    EXPECT_TRUE(MessageBox::IsShown());
    EXPECT_FALSE(Checkout::IsBusy());
}

TEST_F(Supplies, MapsOpenWithTheLevelAndTheChoiceSurvivesIt) {
    Start();
    // Whatever maps the catalogue has, the frames must follow their levels. The random map has a frame only if there is a choice.
    const auto expectFrames = [](size_t ofRandomMap) {
        const auto frames = MapFramesCreator::MapSelectionFrames();
        EXPECT_EQ(frames.size(), GameData::allMapsDic.size() - 1 + ofRandomMap);
        for (const auto& frame : frames)
            EXPECT_EQ(frame->IsMapAvailableForPlay(), ProfileInfo::Level() >= GameData::allMapsDic[frame->MapId]->mapLevel)
                << ToString(frame->MapId);
    };
    const auto reach = [](const MapInfo& map) { ProfileInfo::Experience(ProfileInfo::ExperienceForLevel(map.mapLevel) + 1); };
    std::vector<Shared<MapInfo>> closed;
    for (const auto& [id, map] : GameData::allMapsDic)
        if (id != MapId::random_map && !map->IsAvailableByLevel()) closed.push_back(map);
    std::ranges::sort(closed, {}, [](const auto& map) { return map->mapLevel; });
    const MapInfo first = *closed.front(), last = *closed.back();
    ASSERT_LT(first.mapLevel, last.mapLevel);
    expectFrames(0);
    reach(first);
    expectFrames(1);

    // 1. A locked frame ignores taps. An open one moves to the middle, and stays there when the frames are made again.
    GUIPager::SetActivePage(MapFramesCreator::PAGE);
    PassSeconds(1);
    EXPECT_TRUE(log.Has(Log::Level::Error, "the settings name no region"));  // whose rooms the page would count
    Tap(ToString(first.id));
    Tap(ToString(last.id));
    reach(last);
    PassSeconds(3);
    expectFrames(1);
    EXPECT_EQ(MapSelectionScrollbar::Instance->SelectedMap()->MapId, first.id);
    EXPECT_EQ(GUIPager::ActivePageName(), MapFramesCreator::PAGE);

    // 2. The last frame reaches the middle, too. Another tap there opens the next page.
    Tap("random_map");
    PassSeconds(3);
    Tap("random_map");
    EXPECT_EQ(GUIPager::ActivePageName(), ConsumablesPage::PAGE);
    EXPECT_EQ(ProfileInfo::lastMapId, int(MapId::random_map));

    // 3. After coming back, one tap is enough again.
    GUIPager::Back();
    PassSeconds(3);
    Tap("random_map");
    EXPECT_EQ(GUIPager::ActivePageName(), ConsumablesPage::PAGE);

    // 4. The page closes after a while, so that nobody idles there. Leaving it stops that clock.
    PassSeconds(RoomInfoManager::MAP_SELECT_TIMEOUT);
    EXPECT_EQ(GUIPager::ActivePageName(), ConsumablesPage::PAGE);
    GUIPager::Back();
    PassSeconds(RoomInfoManager::MAP_SELECT_TIMEOUT + 1);
    EXPECT_NE(GUIPager::ActivePageName(), MapFramesCreator::PAGE);  // the main menu, or a reward that waited for it

    GUIPager::SetActivePage(MapFramesCreator::PAGE);
    Dispatcher::Send(EventId::WentToBattle);
    PassSeconds(RoomInfoManager::MAP_SELECT_TIMEOUT + 1);
    EXPECT_EQ(GUIPager::ActivePageName(), MapFramesCreator::PAGE) << "the connection is for the battle now";
}

TEST_F(Supplies, TheFirstNameIsAskedForAndIsFreeEvenForADoubleTap) {
    Start(untilTheName);
    const int gold = ProfileInfo::Gold();
    ASSERT_EQ(GUIPager::ActivePageName(), EnterNickName::PAGE);

    EXPECT_FALSE(Scenes::Find("btnNameOk")->Get<ClickableItem>()->Enabled());  // no name at all

    EnterNickName::Instance->thisUiItem->text = "Ace";
    Tap("btnNameOk");
    Tap("btnNameOk");
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "MainMenu"; }));
    // If a second name had been sent, it would be answered before this.
    const auto later = Http::Manager::Send(Http::Manager::CreateRequest("/player/rejectNickName"));
    ASSERT_TRUE(Await([&] { return !later.Running(); }));
    EXPECT_EQ(ProfileInfo::PlayerName(), "Ace");
    EXPECT_EQ(ProfileInfo::Gold(), gold);
    EXPECT_TRUE(ProfileInfo::IsEnterNickTutorialCompleted());
}

TEST_F(Supplies, ANameThatIsPutOffIsNotAskedForAgain) {
    Start(untilTheName);
    Tap("btnNameLater");
    ASSERT_TRUE(Await([] { return GUIPager::ActivePageName() == "MainMenu"; }));
    ProfileInfo::accomplishedTutorials[Tutorials::enterName] = false;  // so that only the tap on "later" keeps the window away
    EnterNickName::Instance->PopUpNicknameWindow();
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST_F(Supplies, ARefusedNameGivesWayToTheOldOne) {
    Start();
    GUIPager::SetActivePage("Settings");
    const auto page = Settings::Instance;
    page->nickSprite2dUiTextInput->text = "";
    page->tabs->SelectedIndex(int(Settings::Tab::Graphics));
    page->Submit();
    ASSERT_TRUE(Await([] { return MessageBox::IsShown(); }));
    EXPECT_EQ(std::string(page->nickSprite2dUiTextInput->text), ProfileInfo::PlayerName());
    EXPECT_EQ(page->tabs->SelectedIndex(), int(Settings::Tab::Main));
}

TEST_F(Supplies, ANameWhoseAnswerWasLostIsThePlayers) {
    Start();
    const auto unheard = Http::Manager::CreateRequest("/player/changeNickName");
    unheard->Form.Add("nick", "Ace");
    const WebRequest call = unheard->CreateWWW();
    ASSERT_TRUE(Await([&] { return call.Done(); }));

    const auto connectTo = [&](const std::string& address) {
        UseRegions({"Europe"}, address, server->SigningKey());
        Http::Manager::Region(WorldRegion::Europe);
    };
    connectTo("http://127.0.0.1:1");  // where nobody answers
    GUIPager::SetActivePage("Settings");
    Settings::Instance->nickSprite2dUiTextInput->text = "Ace";
    Settings::Instance->Submit();
    ASSERT_TRUE(Await([] { return MessageBox::IsShown(); }));
    connectTo(server->Address());
    EXPECT_TRUE(Await([] { return ProfileInfo::PlayerName() == "Ace"; }));
}
