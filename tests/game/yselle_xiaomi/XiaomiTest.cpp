#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/platform/Tracker.h"
#include "game/hangar/stage/HangarCameraController.h"
#include "game/hangar/stage/HangarVehicle.h"
#include "game/hangar/stage/VehicleStorage.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/world/quality/QualityManager.h"
#include "tests/game/shop/OtherStore.h"

const Game GameData::CurrentGame = Game::YselleXiaomi;  // the edition Yselle, built for Xiaomi's store

TEST_F(OtherStore, TheXiaomiBuildSellsWhatWasPackedAndCountsNothing) {
    static int counted = 0;
    struct Counter : Tracker {
        void Send(std::string, Values) override { ++counted; }
    };
    for (const auto kind : {Tracker::Kind::Hits, Tracker::Kind::Events}) Tracker::Install(kind, std::make_unique<Counter>());
    store.defaultCatalog = {{.id = "packed"}};

    ASSERT_TRUE(EnterHangar(server));
    ExpectGameServiceUnused();
    auto fields = FieldsOfARequest();
    EXPECT_EQ(fields["application"], "com.bravik.yselle.mi");
    EXPECT_EQ(fields["market"], "xiaomi");
    ASSERT_EQ(store.registered.size(), 1u);
    EXPECT_EQ(store.registered[0].id, "packed");
    EXPECT_EQ(PriceLocalizationAgent::GetLocalizedString("packed"), "USD 2.50") << "its price in this test's store";
    EXPECT_EQ(counted, 0);

    // The graphics level also reaches the hall of an edition other than Drovane.
    const auto fitting = DeviceSettings::ChangeLevelMaterials();
    EXPECT_TRUE(Await([&] { return !fitting.Running(); }));
    EXPECT_FALSE(log.Has(Log::Level::Warning, "Level wrapper object not found"));

    // In Yselle, too, vehicles stand where the camera circles, at its controller. So must one that comes while the camera is on its way
    // back from the armory.
    const auto pass = [](int seconds) {
        for (int i = 0; i < seconds * 30; ++i) StepFrame(1.0 / 30);
    };
    GUIPager::SetActivePage("Armory");
    pass(4);
    GUIPager::SetActivePage(VehicleShop::PageName);
    VehicleShop::Instance->SelectItem(2);
    ASSERT_TRUE(Await([] { return bool(VehicleStorage::HangarVehicleInView()->BodyRenderer()); }));
    pass(3);
    const Vec3 beside =
        VehicleStorage::HangarVehicleInView()->BodyRenderer()->Bounds().Centre() - HangarCameraController::Instance->object.Position();
    EXPECT_LT(std::hypot(beside.x, beside.z), 0.1);
}
