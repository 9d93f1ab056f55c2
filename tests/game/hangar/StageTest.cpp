#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/input/RawInput.h"
#include "engine/widgets/InterfaceCamera.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/armory/ModuleShop.h"
#include "game/hangar/stage/HangarCameraController.h"
#include "game/hangar/stage/HangarVehicle.h"
#include "game/hangar/stage/HangarVehicleCamParams.h"
#include "game/hangar/stage/Module.h"
#include "game/hangar/stage/VehicleStorage.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/profile/HangarEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/progress/wheel/FortunePage.h"
#include "game/shop/actions/ActionBoxModule.h"
#include "game/shop/bodykits/PatternShop.h"
#include "game/shop/lots/Checkout.h"
#include "game/shop/vehicles/VehicleShop.h"
#include "game/vehicles/looks/BodykitController.h"
#include "game/vehicles/looks/Pattern.h"
#include "game/vehicles/looks/StickerKitNG.h"
#include "tests/game/hangar/WholeGame.h"

using States = HangarCameraController::States;

namespace {
// A new player in the hangar, with their vehicle on the stage.
struct Stage : WholeGame {
    GameServerProgram server;

    void SetUp() override {
        ASSERT_TRUE(EnterHangar(server));
        Pass(2);
    }

    static void Pass(double seconds) {
        for (int frame = 0; frame < seconds * 30; frame++) {
            RawInput::NextFrame();
            StepFrame(1.0 / 30);
        }
    }
    static Ref<HangarVehicle> Own() { return ProfileInfo::InstalledHangarVehicle(); }
    static std::string Mask() {
        const auto mask = Own()->BodyRenderer()->sharedMaterials[0]->Texture("_MaskTex");
        return mask ? mask->name : "";
    }
    static bool Wears(const std::string& mask) {
        return Await([&] { return Mask().ends_with(mask); });
    }
    static void Rent() {  // with a double tap
        Tap("btnBuy");
        Tap("btnBuy");
        ASSERT_TRUE(Await([] { return !Checkout::IsBusy(); }));
    }
};
}

TEST_F(Stage, ALateLoadNeverOvertakesANewerOne) {
    // 1. Choosing other vehicles and the first one again in the same frame loads it only once.
    for (const int id : {2, 1, 2, 1}) VehicleShop::Instance->SelectItem(id);
    ASSERT_TRUE(Await([] { return bool(Own()->Body()); }));
    Pass(1);
    EXPECT_EQ(Own()->object.Children().size(), 1u);
    EXPECT_TRUE(VehicleStorage::Find(2)->object.Children().empty());

    // 2. Taking a look off needs no loading and happens at once. Looks that were requested before must not come back.
    const std::string plain = Mask();
    const auto looks = Own()->BodykitController;
    looks->DrawCamouflage(6);
    looks->DrawCamouflage(0);
    looks->DrawDecal(3);
    looks->ResetDecal();
    Pass(1);
    EXPECT_EQ(Mask(), plain);
    EXPECT_FALSE(Scenes::Find("Stickers_3"));
}

TEST_F(Stage, EveryVehicleShowsEveryDecalAndTheCatalogueHasAllItsLooks) {
    EXPECT_EQ(GameData::patternEntities.size(), GameData::patternInfos.size());
    for (const auto& catalogue : {ShopItemType::Pattern, ShopItemType::Decal})
        for (const auto& entry : GameData::GetShopItems(catalogue)) EXPECT_NE(entry->Description(), "") << entry->Id();

    const auto shows = [](const Ref<HangarVehicle>& vehicle, int decal) {
        vehicle->BodykitController->DrawDecal(decal);
        const std::string name = "/Stickers_" + std::to_string(decal);
        return Await([&] {  // each vehicle has its own place for them
            const auto& model = vehicle->BodykitController->object;
            const auto onTurret = model.Child("Body/Turret/Stickers_Turret" + name), onBody = model.Child("Body/Stickers_Body" + name);
            return (onTurret && onTurret->Get<MeshRenderer>()) || (onBody && onBody->Get<MeshRenderer>());
        });
    };
    for (const auto& [id, decal] : GameData::decalInfos) EXPECT_TRUE(shows(Own(), id)) << "decal " << id;
    for (const int id : VehicleShop::Instance->itemsIdsList) {
        VehicleShop::Instance->SelectItem(id);
        const auto vehicle = VehicleStorage::Find(id);
        ASSERT_TRUE(Await([&] { return bool(vehicle->BodykitController); }));
        EXPECT_TRUE(shows(vehicle, 1)) << "vehicle " << id;
    }
}

TEST_F(Stage, TriesOnRentsOnceAndTakesOffWhatHasRunOut) {
    // 1. A camouflage that is only tried on is gone when the page closes.
    const std::string plain = Mask();
    GUIPager::SetActivePage(PatternShop::PageName);
    PatternShop::Instance->SelectItem(6);
    EXPECT_TRUE(Wears("Leaves"));
    GUIPager::Back();
    EXPECT_EQ(Mask(), plain);

    // 2. A double tap pays once, and the vehicle wears what was rented.
    const int silver = ProfileInfo::Silver();
    GUIPager::SetActivePage(PatternShop::PageName);
    PatternShop::Instance->SelectItem(1);
    Rent();
    EXPECT_EQ(ProfileInfo::Silver(), silver - GameData::patternInfos[1]->DiscountedPrice()->value);
    EXPECT_EQ(ActionBoxModule::Instance->CurrentType(), ActionBoxType::Renting);
    GUIPager::Back();
    EXPECT_TRUE(Wears("Blots"));

    // 3. A rent that begins while the model is shown ends on time.
    ProfileInfo::InstalledVehicleUpgrades()->ownedCamouflages[1] = PurchasedPattern(1, 3.0 / 3600);  // hours: three seconds
    Dispatcher::Send(EventId::VehiclesUpgradesReceived);
    Pass(0.5);
    EXPECT_TRUE(Wears("Blots"));
    EXPECT_TRUE(Await([&] { return Pass(0.1), Mask() == plain; }));
}

TEST_F(Stage, OnlyItsPageTriesOnAndAPrizeIsNotLocked) {
    const std::string plain = Mask();
    PatternShop::Instance->FillPanel();
    Pass(1);
    EXPECT_EQ(Mask(), plain);

    ProfileInfo::InstalledVehicleUpgrades()->ownedCamouflages[9] = PurchasedPattern(9, 1);
    ASSERT_TRUE(GameData::patternInfos[9]->LockCondition());
    GUIPager::SetActivePage(PatternShop::PageName);
    EXPECT_TRUE(PatternShop::Instance->CellOf(9)->lockScript->Activated()) << "which is its look without a lock";
}

TEST_F(Stage, AShopOpensAtANewPrizeOrAtWhatIsWorn) {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    for (const int id : {1, 2}) upgrades->ownedCamouflages[id] = PurchasedPattern(id, 1);
    upgrades->camouflageId = 2;
    for (const int expected : {1, 2}) {  // 1 isn't worn, so it is the prize; the second time, the player has seen it
        GUIPager::SetActivePage(PatternShop::PageName);
        EXPECT_EQ(PatternShop::Instance->SelectedItemId(), expected);
        PatternShop::Instance->SelectItem(6);
        GUIPager::Back();
    }

    // A player who is sent to the bank comes back to what they had selected.
    GUIPager::SetActivePage(PatternShop::PageName);
    PatternShop::Instance->SelectItem(6);
    GUIPager::SetActivePage("Bank");
    GUIPager::Back();
    EXPECT_EQ(PatternShop::Instance->SelectedItemId(), 6);
}

TEST_F(Stage, ARefusalOrAMissingPriceRentsNothing) {
    const int silver = ProfileInfo::Silver();
    GUIPager::SetActivePage(PatternShop::PageName);
    GameData::patternInfos[1]->pricesToGroups.clear();
    PatternShop::Instance->SelectItem(1);
    EXPECT_EQ(ActionBoxModule::Instance->CurrentType(), ActionBoxType::ComingSoon);

    GameData::patternInfos[9]->availabilityLevel = 1;  // the game server knows better
    PatternShop::Instance->SelectItem(9);
    Rent();
    EXPECT_TRUE(Await([] { return MessageBox::IsShown(); }));
    EXPECT_EQ(ActionBoxModule::Instance->CurrentType(), ActionBoxType::Rent);
    EXPECT_EQ(ProfileInfo::Silver(), silver);
    EXPECT_TRUE(ProfileInfo::InstalledVehicleUpgrades()->OwnedCamouflages().empty());
}

TEST_F(Stage, TheCameraFliesToAModuleWhoseNewPieceGlows) {
    const auto camera = HangarCameraController::Instance;
    const Vec3 eye = camera->cam->object.pose.position;
    const float pitch = camera->object.Rotation().EulerAngles().x;
    GUIPager::SetActivePage("Armory");
    ModuleShop::Instance->SelectModule(ModuleType::Engine);
    Pass(3.5);
    ProfileInfo::InstalledVehicle(Own()->Id);  // as each profile from the game server does: the camera stays at the module
    Pass(1);
    EXPECT_EQ(camera->State(), States::Still);
    EXPECT_LT(Distance(camera->cam->object.Position(), Own()->CamParams()->CameraLookPoints()->Engine().LookTransform()->Position()), 0.2f);

    const auto piece = Own()->Body()->Child("Deck/DV_engine_piece_E");
    const auto glows = [&] { return piece->Get<MeshRenderer>()->sharedMaterials[0]->Shader()->outlined; };
    EXPECT_FALSE(piece->Active());
    ProfileInfo::InstalledVehicleUpgrades()->SetModuleLevel(ModuleType::Engine, Own()->Info()->moduleUpgradesMaxLevel[ModuleType::Engine]);
    Dispatcher::Send(EventId::ModuleReceived, ReceivedModule{Own()->Id, ModuleType::Engine});
    EXPECT_TRUE(piece->Active() && glows());

    GUIPager::Back();
    Pass(2.5);
    EXPECT_TRUE(piece->Active() && !glows());
    EXPECT_EQ(camera->State(), States::Orbiting);
    EXPECT_TRUE(camera->IsCamWrapperPosRestored());
    EXPECT_NEAR(camera->cam->object.pose.position.z, eye.z, 0.02f);
    EXPECT_NEAR(camera->object.Rotation().EulerAngles().x, pitch, 0.1f);

    // If another vehicle is chosen on the way back, the camera must not end up circling beside the stage.
    GUIPager::SetActivePage("Armory");
    Pass(3.5);
    GUIPager::SetActivePage(VehicleShop::PageName);
    VehicleShop::Instance->SelectItem(2);
    ASSERT_TRUE(Await([] { return bool(VehicleStorage::HangarVehicleInView()->CamParams()); }));
    Pass(3);
    EXPECT_TRUE(camera->IsCamWrapperPosRestored());

    // A module delivered for the player's own vehicle doesn't show on the one in the shop.
    Dispatcher::Send(EventId::ModuleReceived, ReceivedModule{Own()->Id, ModuleType::Engine});
    for (const auto& part : VehicleStorage::HangarVehicleInView()->Body()->Below(HiddenToo))
        EXPECT_FALSE(part->Active() && Module::Parse(part)) << part->name;
}

TEST_F(Stage, TheShopShowsEachVehicleFromTheFrontBesideItsFigures) {
    const auto place = [] {  // of the camera, as seen from the vehicle
        return VehicleStorage::HangarVehicleInView()->object.World().PointInside(HangarCameraController::Instance->cam->object.Position());
    };
    GUIPager::SetActivePage(VehicleShop::PageName);
    for (const int id : {2, 1}) {
        VehicleShop::Instance->SelectItem(id);
        Pass(1.5);
        EXPECT_GT(place().x, 0);  // so the gun points to the right
        EXPECT_GT(place().z, 0);
        Pass(40);  // it turns slowly while the player thinks
        EXPECT_LT(place().x, 0);
    }
    GUIPager::Back();
    Pass(1.5);
    EXPECT_LT(place().x, 0);  // in the menu the gun points to the left
    EXPECT_GT(place().z, 0);
}

TEST_F(Stage, AVehicleThatIsComingSoonStaysCoveredAndKeepsTheCameraFurtherOff) {
    const auto vehicle = VehicleStorage::Find(2);
    vehicle->Info()->isComingSoon = true;
    GUIPager::SetActivePage(VehicleShop::PageName);
    VehicleShop::Instance->SelectItem(2);
    ASSERT_TRUE(Await([&] { return bool(vehicle->CamParams()); }));
    EXPECT_TRUE(vehicle->CamParams()->object.name.starts_with(HangarVehicle::COMING_SOON_NAME));
    EXPECT_FALSE(vehicle->CamParams()->CameraLookPoints());
    EXPECT_EQ(HangarCameraController::Instance->maxCameraZoomZ, vehicle->CamParams()->minDistanceToVehicle);
    EXPECT_EQ(ActionBoxModule::Instance->CurrentType(), ActionBoxType::ComingSoon);

    // A player who has bought it in a newer game is led to their other vehicles, because a battle couldn't begin.
    ProfileInfo::InstalledVehicle(2);
    GUIPager::ToMainMenu();
    HangarController::Instance->EnterBattle(GameData::availableMapsDic.begin()->first);
    EXPECT_EQ(GUIPager::ActivePageName(), VehicleShop::PageName);
    EXPECT_FALSE(HangarController::IsLeft());
}

TEST_F(Stage, FingersTurnAndZoomTheCameraButNotOnPanels) {
    const auto camera = HangarCameraController::Instance;
    const auto touch = [](RawEvent::Kind kind, int finger, float x, float y) {
        RawInput::Take({kind, finger, InterfaceCamera::Main()->WorldToScreen({x, y, 0})});
    };
    const auto swipeRight = [&](float y) {
        touch(RawEvent::Kind::FingerDown, 0, 700, y);
        for (float x = 750; x < 1200; x += 50) {
            Pass(0.03);
            touch(RawEvent::Kind::FingerMove, 0, x, y);
        }
        touch(RawEvent::Kind::FingerUp, 0, 1200, y);
        Pass(0.1);
    };
    swipeRight(30);  // on the panel at the lower edge: the camera goes on circling as before
    EXPECT_LT(camera->defaultRotationSpeedY, 0);
    GUIPager::SetActivePage("MainMenu");  // in case the finger has pressed a button of that panel
    swipeRight(540);
    EXPECT_GT(camera->defaultRotationSpeedY, 0);

    touch(RawEvent::Kind::FingerDown, 0, 600, 540);
    touch(RawEvent::Kind::FingerDown, 1, 1200, 540);
    for (float x = 1202; x < 1300; x += 2) {
        Pass(0.03);
        touch(RawEvent::Kind::FingerMove, 1, x, 540);
    }
    EXPECT_TRUE(camera->IsCamZoomRestored()) << "spread fingers bring it as near as it comes";

    touch(RawEvent::Kind::FingerUp, 1, 1298, 540);
    Pass(0.1);
    touch(RawEvent::Kind::FingerMove, 0, 598, 540);
    touch(RawEvent::Kind::FingerDown, 1, 800, 540);
    Pass(0.01);
    EXPECT_TRUE(camera->IsCamZoomRestored()) << "the fingers are closer together than before, but they spread again";
}

TEST_F(Stage, AWheelWhosePrizeWaitsStandsOnIt) {
    ProfileInfo::roulettParams["sector"] = 3;  // of six, counted from 1
    GameData::roulettAttemptsCount = 0;
    EXPECT_TRUE(Scenes::Find("btnWheel")->Copy()->Active()) << "the way there is open also where nobody gets turns any more";
    GUIPager::SetActivePage(FortunePage::PAGE);
    EXPECT_NEAR(FortunePage::Instance->roulettSprite->pose.rotation.EulerAngles().z, 120, 0.01f);
}

TEST(Names, TellVehiclesAndStickers) {
    const std::pair<const char*, std::optional<int>> vehicles[] = {{"07_DV_hangar", 7}, {"OV_07_hangar", 7}, {"DV_07", {}},
                                                                   {"7a_DV", {}},       {"OV", {}},          {"", {}}};
    for (const auto& [name, id] : vehicles) EXPECT_EQ(HangarVehicle::TryParseIdFromObjectName(name), id) << name;

    const auto car = SceneObject::Create("Car");
    for (const char* name : {"Hood_Stickers_12", "Stickers_Body", "Door_stickers_12", "Stickers_3", "Stickers_3_old"})
        SceneObject::Create(name, car);
    const auto kits = StickerKitNG::ParseList(car);
    ASSERT_EQ(kits.size(), 2u);  // decal 12 with two objects, and decal 3
    for (const auto& kit : kits) kit.TryActivate(3);
    EXPECT_EQ(car->Below().size(), 3u) << "the two of decal 12 are hidden";
    EXPECT_FALSE(car->Child("Door_stickers_12")->Active());
    Frame::DestroyEverything();
}
