#include "engine/objects/SceneObject.h"
#include "game/link/analytics/GoogleAnalytics.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/services/GameDataServices.h"
#include "game/services/analytics/AppsFlyerImpl.h"
#include "game/services/store/IAPManager.h"
#include "tests/game/link/TestServer.h"

namespace {
struct Shop : Billing {
    Product gold{.id = "gold", .availableToPurchase = true, .receipt = "r3ceipt"};
    int begun = 0, confirmed = 0;
    void Connect(Configuration, Ref<Listener> listener) override { listener->OnInitialized(); }
    const Product* FindProduct(const std::string&) const override { return &gold; }
    void InitiatePurchase(const std::string&) override { ++begun; }
    void ConfirmPendingPurchase(const Product&) override { ++confirmed; }
};

struct Lot : Component, IPurchasableItem {
    std::string BravikProductID() const override { return "gold"; }
    Ref<WaitingIndicatorBase> WaitingIndicator() const override { return {}; }
};

struct Purchase : TestServer {
    Shop& shop = Billing::Install(std::make_unique<Shop>());
    Purchase() {
        // These services get each purchase's receipt, which must not get into the log.
        const auto analytics = SceneObject::Create("Analytics");
        analytics->Add<GoogleAnalytics>();
        analytics->Add<AppsFlyerImpl>();
        OpenHangar();
    }

    static void OpenHangar() {
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        SceneObject::Create("Hangar")->Add<IAPManager>()->InitializePurchasing();
    }
    static void Tap() { IAPManager::BuyProductId(IAPManager::Instance->object.Add<Lot>()); }
};
}

TEST_F(Purchase, IsConfirmedWhenCreditedThoughItsLotAndManagerAreGone) {
    answers["/shop/creditPurchase"] = {.body = R"({"status": 1})", .seconds = 0.05};
    Http::Manager::useDebugOutput = true;  // the log then shows each request's fields
    GameData::adsFreeDaysQuantity = 2;     // after any purchase
    Tap();
    Tap();  // does nothing while the first purchase is under way
    EXPECT_EQ(shop.begun, 1);

    IAPManager::Instance->ProcessPurchase(shop.gold);
    IAPManager::Instance->object.Destroy();
    ASSERT_TRUE(Await([&] { return shop.confirmed == 1; }));
    EXPECT_TRUE(GameData::adsFree);
    EXPECT_EQ(Field(0, "receipt"), "r3ceipt");
    for (const Log::Line& line : log.Lines()) EXPECT_EQ(line.text.find("r3ceipt"), line.text.npos);

    OpenHangar();
    Tap();
    EXPECT_EQ(shop.begun, 2);
}

TEST_F(Purchase, StaysPendingAndFreesTheLotWhenItIsNotCredited) {
    int failures = 0;
    IAPManager::Instance->OnPurchaseFailedEvent += {&*IAPManager::Instance, [&] { ++failures; }};
    // Refused by the game server, failed on the way, and with a forged signature.
    for (const Answer& answer : {Answer{R"({"status": 0, "error": 1000})"}, Answer{"", 502}, Answer{R"({"status": 1})", 200, "forged"}}) {
        answers["/shop/creditPurchase"] = answer;
        Tap();
        IAPManager::Instance->ProcessPurchase(shop.gold);
        ASSERT_TRUE(Await([&] { return failures == shop.begun; }));
    }
    EXPECT_EQ(shop.begun, 3);
    EXPECT_EQ(shop.confirmed, 0);
}
