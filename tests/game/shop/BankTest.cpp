#include "game/shop/bank/Bank.h"

#include "engine/sprites/BaseSprite.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/lists/Factory.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/HangarVisit.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameData.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/BankTab.h"
#include "game/shop/bank/CurrencyBankTab.h"
#include "game/shop/bank/CurrencyItem.h"
#include "game/shop/bank/VIPItem.h"
#include "game/shop/bank/VIPManager.h"
#include "game/shop/consumables/ConsumableKitOfferItem.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/shop/lots/SalesButton.h"
#include "game/shop/offers/KitBehaviour.h"
#include "game/shop/offers/NewbieKitInfoPage.h"
#include "game/shop/offers/SpecialOffer.h"
#include "game/shop/offers/SpecialOffersPage.h"
#include "game/social/networks/SocialSettings.h"
#include "game/startup/Loading.h"
#include "harness/ReadyStore.h"
#include "tests/game/hangar/WholeGame.h"

namespace {
using Tab = Bank::Tab;

struct InTheBank : WholeGame {
    GameServerProgram server;
    ReadyStore& store = Billing::Install(std::make_unique<ReadyStore>());

    void SetUp() override {
        UseRegions({"Europe"}, server.Address(), server.SigningKey());
        Loading::GotoLoadingScene();
        ASSERT_TRUE(Await(IsHangarOpen));
    }

    static bool IsHangarOpen() { return Bank::IsInitialized() && GUIPager::ActivePage() && !BravikSplashScreen::IsShowed(); }
    static long long In(int seconds) { return static_cast<long long>(GameData::CorrectedCurrentTimeStamp()) + seconds; }
    static void Pass(int seconds) {
        for (int i = 0; i < seconds * 10; ++i) StepFrame(0.1);
    }
    static void Refill() { Dispatcher::Send(EventId::OnLanguageChange); }  // a new language fills all lists again
    static Ref<Factory> Row(Tab tab) { return Bank::Instance->tabPages[int(tab)]->Get<BankTab>()->factory; }

    // "220 +30": what a pack gives, and what its sticker adds. The pack's id names the sum.
    static std::string Pack(Tab tab, const std::string& id) {
        const auto lot = Row(tab)->GetItemByUniqId(id).As<CurrencyItem>();
        const std::string gives = std::to_string(lot->priceRenderer->Price().value), sticker = lot->saleSticker->lblSaleText->text;
        return lot->saleSticker->sprSaleSticker->Active() ? gives + " " + sticker.substr(0, sticker.find(' ')) : gives;
    }
};
}

TEST_F(InTheBank, LotsShowTheOfferOrTheBonusOrNeither) {
    // 1. An offer's sticker says how much more it gives than usual, bonus included. The offer hides bonuses of its own currency only.
    using ProfileInfo::Price;
    const auto sell = [](const char* id, const Price& gives, int bonus) {
        GameData::productCatalog.at(id)->Price = gives;
        GameData::productCatalog.at(id)->BonusPrice = Price(bonus, gives.currency);
    };
    sell("bravik.250_gold", Price::Gold(220), 30);
    sell("bravik.1000_gold", Price::Gold(800), 200);
    sell("bravik.60000_silver", Price::Silver(50000), 10000);
    sell("bravik.10000_silver", Price::Silver(10000), 0);
    GameData::bankOffers.assign(1, {});
    GameData::bankOffers[0].ID = "bravik.250_gold";
    GameData::bankOffers[0].Price = Price::Gold(300);
    GameData::vipOffers.assign(1, {});
    GameData::vipOffers[0].ID = "bravik.vip_30";
    GameData::vipOffers[0].DurationDiff = 10;
    GameData::offersEndTime = In(30);
    Refill();
    Bank::GoToBank(Tab::Vip);
    // While the offer for a month of VIP lasts, its lot shows the bare number of days.
    const auto month = Row(Tab::Vip)->GetItemByUniqId("bravik.vip_30").As<VIPItem>();
    EXPECT_EQ(Pack(Tab::Gold, "bravik.250_gold"), "300 +50");
    EXPECT_EQ(Pack(Tab::Gold, "bravik.1000_gold"), "800");
    EXPECT_EQ(Pack(Tab::Silver, "bravik.60000_silver"), "50000 +10,000");
    EXPECT_EQ(Pack(Tab::Silver, "bravik.10000_silver"), "10000");
    EXPECT_EQ(*month->expirationLable->text, "40") << "days that the sale gives for 30";

    // 2. The offer goes when the player has reached their limit, and when its time is over.
    for (const bool isReached : {true, false}) {
        ProfileInfo::IsGoldDiscountLimitReached = ProfileInfo::IsVIPDiscountLimitReached = isReached;
        Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
        EXPECT_EQ(Pack(Tab::Gold, "bravik.250_gold"), isReached ? "220" : "300 +50");
        EXPECT_EQ(*month->expirationLable->text, isReached ? "30 days" : "40");
    }
    Pass(33);
    EXPECT_EQ(Pack(Tab::Gold, "bravik.250_gold"), "220") << "bonuses stay silent until the game starts anew";
    EXPECT_EQ(*month->expirationLable->text, "30 days");
}

TEST_F(InTheBank, TheLotOfTheOfferWallFitsTheRowButIsSwitchedOff) {
    Bank::GoToBank(Tab::Gold);
    const auto tab = Bank::Instance->tabPages[int(Tab::Gold)]->Get<CurrencyBankTab>();
    const size_t lots = tab->factory->Items().size();
    const auto wall = tab->factory->Create(tab->tapjoyItem, {});
    ASSERT_TRUE(wall);
    EXPECT_EQ(wall->GetSize().x, tab->factory->GetItemByUniqId("bravik.250_gold")->GetSize().x);
    Tap(wall->GetUniqId());
    EXPECT_TRUE(store.begun.empty());

    Dispatcher::Send(EventId::TapjoyContentReceived);
    EXPECT_EQ(tab->factory->Items().size(), lots);
}

TEST_F(InTheBank, BackLeadsFromVipToTheTabThatWasChosenBefore) {
    Bank::GoToBank(ProfileInfo::PriceCurrency::Silver);
    const auto crown = Scenes::Find("FuelCrown")->Get<BaseSprite>();
    Bank::GoToBank(Tab::Vip);
    EXPECT_EQ(crown->colour.a, 0);  // it blinks on this tab
    Tap("btnBack");
    EXPECT_EQ(Bank::Instance->CurrentTab(), Tab::Silver);
    Pass(2);
    EXPECT_EQ(crown->colour.a, VIPManager::TRANSPARENCY_RATE);  // pale, because the player is no VIP

    Tap("btnBack");
    Tap("btnBuyVip");
    Tap("btnBack");
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST_F(InTheBank, VipEndsOnTimeThoughTheGameWasPaused) {
    ProfileInfo::VIPExpirationDate(int(In(90)));
    EXPECT_EQ(VIPManager::Instance->ExpirationTime(), 89) << "whole seconds that are left";
    EXPECT_EQ(ProfileInfo::MaxFuel(), 12);

    Now::realTime += 80;
    Pass(5);
    EXPECT_TRUE(ProfileInfo::IsPlayerVIP());
    Pass(8);
    EXPECT_FALSE(ProfileInfo::IsPlayerVIP());
    EXPECT_EQ(ProfileInfo::MaxFuel(), 10);
    EXPECT_FALSE(VIPManager::Instance->VipIcons[0]->Active());
    EXPECT_TRUE(VIPManager::Instance->btnBuyVip->Active());

    // The owner of this vehicle keeps the two extra cans.
    ProfileInfo::vehicleUpgrades[GameData::EXTRA_FUEL_VEHICLE_ID] = ProfileInfo::InstalledVehicleUpgrades();
    ProfileInfo::VIPExpirationDate(int(In(2)));
    Pass(4);
    EXPECT_FALSE(ProfileInfo::IsPlayerVIP());
    EXPECT_EQ(ProfileInfo::MaxFuel(), 12);
}

TEST_F(InTheBank, APlayerWhoseVipEndsInBattleComesHomeToThePlainHangar) {
    ProfileInfo::VIPExpirationDate(int(In(90)));
    ProfileInfo::vipExpirationDate = 1;  // long over, but nothing has noticed it yet
    const auto earlier = Bank::Instance;
    HangarVisit::IsHangarReloadRequired = true;  // the hangar opens at once, and shows no report of a battle
    GameManager::ReturnToHangar();
    ASSERT_TRUE(Await([&] { return !earlier && IsHangarOpen(); }));
    EXPECT_EQ(Scenes::ActiveName(), GameData::GetHangarSceneName(/*isVip=*/false));
    EXPECT_FALSE(VIPManager::Instance->VipIcons[0]->Active());
}

TEST_F(InTheBank, AKitIsBoughtOnceAndItsPageLeadsBackOnce) {
    Bank::GoToBank(Tab::Kits);
    const auto details = Row(Tab::Kits)->GetItemByUniqId("bravik.gold_kit").As<BankKits::KitBehaviour>()->btnShowDetails;
    details->OnClick(details);
    Tap("btnBuyKit");
    IAPManager::OnPurchased(IAPPayment({.id = "bravik.50_gold"}));  // an old order
    Tap("btnBuyKit");
    EXPECT_EQ(store.begun, std::vector<std::string>{"bravik.gold_kit"});

    const auto cancel = [](const char* id) {
        IAPManager::Instance->OnPurchaseFailed({.id = id}, Billing::PurchaseFailureReason::UserCancelled);
    };
    cancel("bravik.50_gold");
    EXPECT_EQ(GUIPager::ActivePageName(), "gold_kit_details");
    cancel("bravik.gold_kit");
    EXPECT_EQ(GUIPager::ActivePageName(), "Bank");
}

TEST_F(InTheBank, KitsShowInTheirTimeAndTheLastTakesTheTabAlong) {
    auto& kits = ProfileInfo::bankKits[BankKits::Type::Newbie];
    kits["bravik.vip_kit"]->NeedToShow = false;
    kits["bravik.gold_kit"]->AvailableFrom = In(100);
    kits["bravik.vehicle_kit"]->AvailableTo = In(5);
    const auto vehicle = kits["bravik.vehicle_kit"]->As<BankKits::VehicleKit>()->Vehicle();
    vehicle->isComingSoon = true;  // as in a game that lacks it
    Refill();
    EXPECT_TRUE(Row(Tab::Kits)->Items().empty());
    vehicle->isComingSoon = false;
    Refill();
    Bank::GoToBank(Tab::Kits);
    EXPECT_EQ(Row(Tab::Kits)->Items().size(), 1);

    Pass(8);
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    EXPECT_FALSE(Bank::Instance->tabsGroup->buttons[int(Tab::Kits)]->object.Active());
    Bank::GoToBank(Tab::Kits);
    EXPECT_EQ(Bank::Instance->CurrentTab(), Tab::Gold);
}

TEST_F(InTheBank, LaterHangarsOfferTheKitsAndDropTheSaleAtItsEnd) {
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    GameData::newbieKitsAfterBattleShowingRate = 1;  // one visit without them, then one that opens the bank
    GameData::isConsumableEnabled = false;
    for (const char* expected : {"MainMenu", "Bank"}) {
        const auto earlier = Bank::Instance;
        GameData::offersEndTime = In(60);
        GameData::isBlackFriday = true;  // the sale's button has a picture in place of the time that is left
        HangarVisit::IsHangarReloadRequired = true;
        Loading::LoadScene(GameData::HangarSceneName());
        ASSERT_TRUE(Await([&] { return !earlier && IsHangarOpen() && GUIPager::ActionsQueue.empty(); }));
        EXPECT_EQ(GUIPager::ActivePageName(), expected);
    }

    GUIPager::ToMainMenu();
    Tap("btnSales");
    const auto page = Scenes::FindFirst<SpecialOffersPage>();
    EXPECT_TRUE(page->factory->GetItemByUniqId("bravik.vip_30"));
    EXPECT_TRUE(Scenes::FindAll<ConsumableKitOfferItem>().empty());  // nobody could use them
    GUIPager::SetActivePage("VehicleShopWindow");                    // as a card does; the way back is gone with the sale
    Pass(63);
    EXPECT_FALSE(page);
    EXPECT_TRUE(Scenes::FindAll<SalesButton>(HiddenToo).empty());
    EXPECT_EQ(GUIPager::ActivePageName(), "VehicleShopWindow");
    GUIPager::Back();
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

// Otherwise, a friend who starts later sees a sale that this player doesn't.
TEST_F(InTheBank, ASaleThatRepeatsGoesOnInARunningGame) {
    const Json sale = {{"endTime", In(30)}, {"repeatDays", 7}};
    GameData::ReadSales(JsonPrefs(Json{{"DiscountOfferItems", sale}}));
    Pass(33);
    EXPECT_TRUE(SpecialOffer::SpecialOfferIsActive());
}

// A host's server may have neither a store nor a social network.
TEST_F(WholeGame, WithoutOutsideHostsNothingIsPromisedInVain) {
    struct ClosedStore : ReadyStore {
        void Connect(Configuration, Ref<Listener>) override {}
    };
    Billing::Install(std::make_unique<ClosedStore>());
    const GameServerProgram server;
    ASSERT_TRUE(EnterHangar(server));
    EXPECT_FALSE(Scenes::Find("btnLinkAccount")->Child("Offer")->Active());
    EXPECT_FALSE(SocialSettings::IsBonusForInviteAvailable());

    Tap("btnSales");
    const auto& cards = Scenes::FindFirst<SpecialOffersPage>()->factory;
    EXPECT_FALSE(cards->Items().empty());
    EXPECT_FALSE(cards->GetItemByUniqId("bravik.vip_30"));
}
