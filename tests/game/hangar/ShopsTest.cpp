#include "engine/device/UnexpectedErrors.h"
#include "engine/sprites/SlicedSprite.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/WaitingIndicatorBase.h"
#include "game/hangar/armory/HangarModuleWindow.h"
#include "game/hangar/armory/ModuleShop.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/hangar/parameters/DeltaBarsModule.h"
#include "game/hangar/parameters/DeltaProgressBar.h"
#include "game/hangar/stage/HangarVehicle.h"
#include "game/hangar/stage/VehicleStorage.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/ProfileSaving.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameDataClock.h"
#include "game/services/ads/RewardedVideoController.h"
#include "game/shop/actions/ActionBoxModule.h"
#include "game/shop/bodykits/PatternShop.h"
#include "game/shop/lots/Checkout.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "harness/ReadyStore.h"
#include "harness/TemporaryFolder.h"
#include "tests/game/hangar/WholeGame.h"

namespace {
// A new player in the hangar, with 5000 silver and 20 gold. Vehicle 2 costs 8000 silver and is sold at half the price, vehicle 3 is for
// VIPs. The server is newer than the game: it has one more vehicle, 99, and one more map.
struct Shops : WholeGame, Tracked {
    const TemporaryFolder own;
    const std::filesystem::path& content = own.path;
    std::optional<GameServerProgram> server;
    std::vector<int> bought;
    int modulesReceived = 0;

    void SetUp() override {
        std::filesystem::copy(PACKED_CONTENT "/catalogues", content / "catalogues");
        Edit("rules", [](Json& rules) { rules["newPlayer"].update({{"silver", 5000}, {"gold", 20}}); });
        Edit("vehicles", [](Json& file) {
            for (Json& vehicle : file["vehicles"]) {
                if (vehicle["id"] == 2) vehicle.update({{"price", "8000 silver"}, {"level", 1}});
                if (vehicle["id"] == 3) vehicle["vip"] = true;
            }
            file["vehicles"].push_back(file["vehicles"][0]);
            file["vehicles"].back().update({{"id", 99}, {"name", "Newer"}});
        });
        Edit("maps", [](Json& file) { file["maps"].push_back({{"id", 7}, {"scene", "Battle_Dome"}, {"level", 1}, {"fuel", 1}}); });
        Edit("modules", [](Json& modules) {
            modules["prices"][0] = 200;
            modules["deliveryMinutes"][0] = 0.5;
            modules["deliveryGold"][0] = modules["deliveryGold"][1] = 4;
        });
        Edit("sales", [](Json& sales) { sales.update({{"ends", 9e10}, {"vehicles", {{{"id", 2}, {"percent", 50}}}}}); });

        server.emplace(content.c_str());
        ASSERT_TRUE(EnterHangar(*server));
        Dispatcher::Subscribe(EventId::ModuleReceived, this, [this] { ++modulesReceived; });
        Dispatcher::Subscribe(EventId::VehicleBought, this, [this](int id) { bought.push_back(id); });
    }
    void TearDown() override { std::filesystem::remove_all(content); }

    void Edit(const std::string& catalogue, const std::function<void(Json&)>& change) const {
        const auto file = content / "catalogues" / (catalogue + ".json");
        Json entries = Json::parse(std::ifstream(file), nullptr, true, true);
        change(entries);
        std::ofstream(file) << entries;
    }
    static void Select(int vehicle) {
        GUIPager::SetActivePage(VehicleShop::PageName);
        VehicleShop::Instance->SelectItem(vehicle);
    }
    // Buys vehicle 2 by a request whose answer is lost.
    static void BuyUnheard() {
        const auto unheard = Http::Manager::CreateRequest("/shop/buyTank");
        unheard->Form.Add("tankId", "2");
        const WebRequest call = unheard->CreateWWW();
        ASSERT_TRUE(Await([&] { return call.Done(); }));
    }
    static void AwaitAnswer() {
        ASSERT_TRUE(Await([] { return !Checkout::IsBusy(); }));
    }
    static void BuyCannon() {
        GUIPager::SetActivePage("Armory");
        ModuleShop::Instance->SelectModule(ModuleType::Cannon);
        Tap("btnBuy");
        Tap("btnBuy");
        const auto ring = ModuleShop::Instance->SelectedShopItemScript()->waitingIndicator;
        EXPECT_TRUE(ring->IsShowed());
        EXPECT_FALSE(HangarModuleWindow::Instance->BtnBuy()->Get<ActivatedUpDownButton>()->Activated());
        AwaitAnswer();
        EXPECT_FALSE(ring->IsShowed());
    }
    static int CannonLevel() { return ProfileInfo::InstalledVehicleUpgrades()->GetModuleLevel(ModuleType::Cannon); }
    static ActionBoxType Offered() { return ActionBoxModule::Instance->CurrentType(); }
    static void PassSeconds(int seconds) {
        for (int i = 0; i < seconds * 4; ++i) StepFrame(0.25);
    }
};
}

TEST_F(Shops, ADoubleTapBuysOnceAndTheAnswerIsAboutTheVehicleOfTheTap) {
    Select(2);
    ASSERT_EQ(Offered(), ActionBoxType::Sale);  // the player can't afford the full price
    Tap("btnBuy");
    Tap("btnBuy");
    const auto indicator = VehicleShop::Instance->CellOf(2)->waitingIndicator;
    EXPECT_TRUE(indicator->IsShowed());
    Select(3);
    AwaitAnswer();

    EXPECT_EQ(bought, std::vector{2});
    EXPECT_EQ(ProfileInfo::Silver(), 1000);
    EXPECT_FALSE(indicator->IsShowed());
    EXPECT_FALSE(MessageBox::IsShown());

    // The vehicle is in the hangar and fights next, and the shop remembers which one the player looked at.
    Tap("btnBack");
    EXPECT_EQ(VehicleShop::VehicleInViewId(), 2);
    EXPECT_EQ(VehicleStorage::Selected()->Id, 2);
    Tap("btnShopWindow");
    EXPECT_EQ(VehicleShop::VehicleInViewId(), 3);
}

TEST_F(Shops, WhatCannotBePaidForSendsNothing) {
    const auto vehicle = GameData::vehicleInfos[2];
    const int requests = Http::Manager::RequestNum();

    // If a sale ends before the tap, the full price is shown, but not charged.
    Select(2);
    vehicle->discount->endTime = 1;
    Tap("btnBuy");
    EXPECT_EQ(Offered(), ActionBoxType::Buy);
    EXPECT_EQ(GUIPager::ActivePageName(), VehicleShop::PageName);

    // A missing price doesn't mean that it is free.
    vehicle->price.reset();
    Select(2);
    EXPECT_EQ(Offered(), ActionBoxType::ComingSoon);
    GameData::moduleInfos[ModuleType::Cannon]->prices.clear();
    GUIPager::SetActivePage("Armory");
    EXPECT_FALSE(HangarModuleWindow::Instance->BtnBuy()->Shown());
    ModuleShop::Instance->BuySelectedModule();

    // Nobody can buy what this version of the game lacks.
    Select(99);
    EXPECT_EQ(Offered(), ActionBoxType::ComingSoon);
    EXPECT_FALSE(GameData::allMapsDic.contains(MapId::Battle_Dome));

    // A vehicle for VIPs is offered at any level, but to others its button only offers VIP status.
    Select(3);
    EXPECT_EQ(Offered(), ActionBoxType::Buy);
    Tap("btnBuy");
    EXPECT_TRUE(MessageBox::IsShown());
    EXPECT_EQ(Http::Manager::RequestNum(), requests);
}

TEST_F(Shops, NobodyPaysMoreThanThePriceShown) {
    // The host has raised all prices since the game began, so the game still shows the lower ones.
    GameData::vehicleInfos[2]->price->value -= 2;  // shown as 1 less, because it is sold at half the price
    GameData::moduleInfos[ModuleType::Cannon]->prices[0] -= 10;
    GameData::patternInfos[1]->pricesToGroups[0].value -= 10;
    GameData::consumableInfos[1]->price.value -= 1;
    const auto expectRefusal = [](const char* of) {  // "The price has changed."
        AwaitAnswer();
        ASSERT_TRUE(MessageBox::IsShown()) << of;
        EXPECT_EQ(MessageBox::Instance->textMesh->text, Localizer::GetText("serverErrCode_3001")) << of;
        MessageBox::Instance->OnButtonPushed(MessageBox::Instance->okButton->Get<ClickableItem>());
    };

    Select(2);
    Tap("btnBuy");
    expectRefusal("a vehicle");
    GUIPager::SetActivePage("Armory");
    ModuleShop::Instance->SelectModule(ModuleType::Cannon);
    ModuleShop::Instance->BuySelectedModule();
    expectRefusal("a module");
    GUIPager::SetActivePage(PatternShop::PageName);
    PatternShop::Instance->RentBodykit(GameData::patternInfos[1], {}, {});
    expectRefusal("a camouflage");
    ConsumablesPage::Instance->BuyConsumable(1, {}, {});
    expectRefusal("a consumable");
    EXPECT_EQ(ProfileInfo::Silver(), 5000);

    GameData::moduleInfos[ModuleType::Cannon]->prices[0] += 10;
    GameData::moduleSpeedupPrices[0] = GameData::moduleSpeedupPrices[1] = 1;
    BuyCannon();
    ModuleShop::Instance->DeliverModule();
    expectRefusal("a quick delivery");
    EXPECT_EQ(ProfileInfo::Gold(), 20);
}

TEST_F(Shops, AfterALostAnswerThePlayerHasWhatTheServerHas) {
    BuyUnheard();
    ProfileInfo::isInvert = true;  // a setting that no save has sent yet

    Select(2);
    Tap("btnBuy");
    AwaitAnswer();
    EXPECT_TRUE(MessageBox::IsShown());
    EXPECT_FALSE(VehicleShop::Instance->CellOf(2)->waitingIndicator->IsShowed());
    EXPECT_TRUE(ActionBoxModule::Instance->saleBuyingBox->BtnBuy()->Activated());
    EXPECT_FALSE(HangarController::Instance->isVehicleStillNotLoad);

    ASSERT_TRUE(Await([] { return Offered() == ActionBoxType::Installed; }));
    EXPECT_EQ(ProfileInfo::Silver(), 1000);
    EXPECT_TRUE(ProfileInfo::isInvert);
    EXPECT_EQ(VehicleStorage::Selected()->Id, 2) << "the stage shows what the strip has selected";
}

TEST_F(Shops, AfterALostAnswerThePurchaseIsThereEvenInAnotherHangar) {
    BuyUnheard();
    const auto again = Http::Manager::CreateRequest("/shop/buyTank");
    again->Form.Add("tankId", "2");
    Checkout::Send(again, {}, {});
    HangarController::Instance->object.Destroy();
    Loading::LoadScene(GameData::HangarSceneName());
    EXPECT_TRUE(Await([] { return HangarController::IsReady() && ProfileInfo::Silver() == 1000; }));
}

TEST_F(Shops, AHiddenVehicleIsListedAsSoonAsItIsOwned) {
    GameData::vehicleInfos[4]->isHidden = true;
    VehicleShop::Instance->FillPanel();
    EXPECT_FALSE(VehicleShop::ContainsItem(4));

    Select(5);
    ProfileInfo::vehicleUpgrades[4] = Shared<VehicleUpgrades>::Make(4);
    Dispatcher::Send(EventId::ProfileInfoLoadedFromServer);
    StepFrame();
    EXPECT_EQ(VehicleShop::VehicleInViewId(), 5);
    Select(4);
    EXPECT_EQ(Offered(), ActionBoxType::Install);
}

TEST(Prices, AnAmountThatIsMissingIsNotZero) {
    Log::MayTell({"Can't parse value  to enum"});  // from the price that names no currency
    const auto record = [](const char* text) { return JsonPrefs(Json::parse(text)); };
    EXPECT_FALSE(VehicleInfo(record(R"({"price": {"currency": "gold"}})")).Price());
    EXPECT_EQ(VehicleInfo(record(R"({"price": {"currency": "gold", "value": "7"}})")).Price()->value, 7);

    EXPECT_FALSE(ModuleData(record(R"({"prices": [100]})")).GetPrice(1));  // its "priceRatio" is missing
    const ModuleData module(record(R"({"priceRatio": 1.5, "prices": [1000, null]})"));
    EXPECT_EQ(module.GetPriceVal(1), 1500);
    EXPECT_FALSE(module.GetPrice(2));

    PatternData pattern(record(R"({"pricesToGroups": [{"value": 5}, {}]})"));
    EXPECT_TRUE(pattern.GetPrice(1));
    EXPECT_FALSE(pattern.GetPrice(2));
}

TEST_F(Shops, AModuleArrivesOnceAndNoOldAlarmDeliversTheNext) {
    BuyCannon();
    EXPECT_EQ(ProfileInfo::Silver(), 4800);
    EXPECT_EQ(CannonLevel(), 0);

    // Until it arrives, no other module can be ordered. The button is pale, and a tap tells why.
    const auto btnBuy = HangarModuleWindow::Instance->BtnBuy()->Get<ActivatedUpDownButton>();
    ModuleShop::Instance->SelectModule(ModuleType::Engine);
    EXPECT_FALSE(btnBuy->Activated());
    Tap("btnBuy");
    EXPECT_TRUE(MessageBox::IsShown());

    // A video delivers the module half a minute early. The next one takes longer than that.
    Dispatcher::Send(EventId::WatchedRewardedVideoServerResponse, WatchedVideo{RewardedVideoController::State::ModuleDelivery});
    EXPECT_EQ(CannonLevel(), 1);
    EXPECT_TRUE(btnBuy->Activated());
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    upgrades->awaitedModule = ModuleType::Cannon;
    upgrades->moduleReadyTime = GameData::CurrentTimeStamp() + 60;
    PassSeconds(40);
    EXPECT_EQ(CannonLevel(), 1);

    Dispatcher::Send(EventId::VehiclesUpgradesReceived);  // now the shop awaits the second one
    PassSeconds(25);
    EXPECT_EQ(CannonLevel(), 2);
    EXPECT_EQ(modulesReceived, 2);
}

TEST_F(Shops, AModuleThatCameWhileAnotherVehicleWasInstalledIsThere) {
    BuyCannon();
    Select(2);
    Tap("btnBuy");
    AwaitAnswer();
    PassSeconds(40);
    EXPECT_EQ(CannonLevel(), 0);
    EXPECT_EQ(modulesReceived, 0);

    Select(1);
    Tap("btnInstall");
    AwaitAnswer();
    EXPECT_EQ(CannonLevel(), 1);
    EXPECT_EQ(modulesReceived, 1);
}

TEST_F(Shops, ABarShowsGainsBeyondItsFillAndLossesOnIt) {
    Select(1);
    const auto bar = DeltaBarsModule::Instance->armorBar;
    const float whole = bar->fullSize;
    bar->decimalDigits = 2;  // of the value; the difference has one at most

    const struct {
        float max, has, gets;
        const char* label;  // empty: none is shown
        float from, to;     // the stripe, as shares of the bar
    } cases[] = {{100, 50, 50, "", 0, 0},
                 {100, 50, 75, "▲  25", 0.5f, 0.75f},
                 {10, 5, 2.54f, "▼  2.5", 0.254f, 0.5f},
                 {100, 0, 25, "▲  25", 0, 0.25f},
                 {0, 0, 1, "▲  1", 0, 1}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.gets);
        // The larger maximum is the bar's end.
        DeltaBarsModule::FillParameterDelta(bar, /*primaryMax=*/one.max / 2, /*secondaryMax=*/one.max, one.has, one.gets);
        EXPECT_EQ(bar->deltaSpritePos->object.Active(), one.gets > one.has);
        EXPECT_EQ(bar->deltaSpriteNeg->object.Active(), one.gets < one.has);
        ASSERT_EQ(bar->deltaLabel->object.Active(), one.gets != one.has);
        if (one.gets == one.has) continue;

        const auto stripe = one.gets > one.has ? bar->deltaSpritePos : bar->deltaSpriteNeg;
        const float right = stripe->object.pose.position.x;
        EXPECT_EQ(*bar->deltaLabel->text, one.label);
        EXPECT_NEAR(right, one.to * whole, 1);
        EXPECT_NEAR(right - stripe->dimensions.x, one.from * whole, 1.5);
    }
}
