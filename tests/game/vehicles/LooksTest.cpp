#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/objects/Scenes.h"
#include "game/battle/course/BattleEvents.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/vehicles/cars/EngineController.h"
#include "game/vehicles/effects/VehicleMarker.h"
#include "game/vehicles/gear/CaterpillarMotion.h"
#include "game/vehicles/looks/MaterialPool.h"
#include "game/world/map/MapParticles.h"
#include "tests/game/vehicles/Battlefield.h"

static Shared<Material> MaterialOf(const Ref<DrivenTank>& tank, const char* path) {
    return tank->object.Child(path)->Get<MeshRenderer>()->sharedMaterials.at(0);
}

static void TellPainted(const Ref<DrivenTank>& tank) {
    Dispatcher::Send(EventId::BattleVehicleMaterialsPooled, AboutPlayer{tank->data->playerId});
}

TEST_F(Battlefield, AMarkedTankWearsOutlinesOverItsOwnPaint) {
    auto tank = Tank(2, {0, 0.1f, 0}), other = Tank(2, {20, 0.1f, 0});
    const auto marker = tank->object.Get<VehicleMarker>();
    const auto paint = MaterialOf(tank, "Body");
    TellPainted(other);
    Run(1);
    marker->SetMarked(true);
    EXPECT_FALSE(marker->IsMarked()) << "it isn't painted yet";

    TellPainted(tank);
    Run(1);
    marker->SetMarked(true);
    const auto outlined = MaterialOf(tank, "Body");
    EXPECT_TRUE(outlined->Shader()->outlined && outlined->Has("_MaskTex"));
    EXPECT_EQ(outlined->Colour("_Color1"), paint->Colour("_Color1"));
    EXPECT_TRUE(MaterialOf(tank, "Body/Left/Track")->Shader()->outlined);
    EXPECT_FALSE(MaterialOf(tank, "Wreck")->Shader()->outlined || MaterialOf(other, "Body")->Shader()->outlined);

    // When a marked tank is painted again, its mark goes first. Otherwise its outline would be taken for its paint.
    TellPainted(tank);
    Run(1);
    marker->SetMarked(true);
    marker->SetMarked(false);
    EXPECT_EQ(MaterialOf(tank, "Body"), paint);
}

TEST_F(Battlefield, AProfileThatArrivesInBattlePutsNoModulesOnOthers) {
    const auto other = Tank(1, {0, 0.1f, 0});
    ProfileInfo::vehicleUpgrades[2] = Shared<VehicleUpgrades>::Make(2);
    ProfileInfo::vehicleUpgrades[2]->SetModuleLevel(ModuleType::Engine, 99);  // above all levels that bring a piece
    ProfileInfo::InstalledVehicle(2);
    EXPECT_FALSE(other->object.Child("Body/Deck/DV_engine_piece_E")->Active());
}

TEST_F(Battlefield, TracksAndWheelsMoveWithTheirOwnTank) {
    // Vehicles with a camouflage share their materials.
    SceneObject::Create("Materials")->Add<MaterialPool>();
    const auto tankWithCamouflage = [](int model, Vec3 at) {
        const auto tank = Tank(model, at);
        tank->data->patternId = 1;
        Dispatcher::Send(EventId::BattleCamouflageDrawn, DrawnBodykit{tank->data->playerId, 1});
        Run(0.6);
        return tank;
    };
    const auto standing = tankWithCamouflage(1, {20, 0.1f, 0});
    for (auto [model, speed] : Speeds()) {
        const auto tank = tankWithCamouflage(model, {0, 0.1f, 0});
        tank->object.Get<VehicleMarker>()->SetMarked(model % 2);  // a marked tank has other materials, on which the tracks must move, too
        tank->throttle = 1;
        Run(0.3);
        for (const std::string side : {"Body/Left", "Body/Right"}) {
            EXPECT_GT(MaterialOf(tank, (side + "/Track").c_str())->TextureOffset("_MainTex").y, 0.02f) << model;
            EXPECT_LT(tank->object.Child(side + "/Wheels/Idler")->pose.rotation.Up().y, 0.99f) << model;
        }
        tank->object.Destroy();
        Run(0.1);
    }
    // A track's texture repeats, so its offset counts like an angle: 1 is all the way round.
    const auto wayOf = [&](const char* track) { return DeltaAngle(0, MaterialOf(standing, track)->TextureOffset("_MainTex").y * 360); };
    EXPECT_NEAR(wayOf("Body/Left/Track"), 0, 1);
    standing->steering = 1;
    Run(0.3);
    EXPECT_GT(wayOf("Body/Left/Track"), 5);
    EXPECT_LT(wayOf("Body/Right/Track"), -5);

    const auto motion = standing->object.Get<CaterpillarMotion>();
    motion->turningGain = 4;
    // On the spot, which includes 0.3 m/s, the tracks run against each other. When the tank drives, the outer one is faster.
    const float cases[][4] = {{0.3f, 0, 0, 0}, {0.3f, 0.5f, 2, -2}, {5, -0.5f, 5, 7}, {5, 0.5f, 7, 5}};
    for (auto [forward, yaw, left, right] : cases) {
        EXPECT_EQ(motion->SpeedsAt(forward, yaw).left, left);
        EXPECT_EQ(motion->SpeedsAt(forward, yaw).right, right);
    }
}

TEST_F(Battlefield, RoughGroundRaisesPuffsOfDust) {
    SceneObject::Create("Map")->Add<MapParticles>()->groundDust = Templates::Load("GroundDust");
    const auto puffsAhead = [] {
        return std::ranges::count_if(Scenes::FindAll<ParticleSystem>(), [](auto& one) {
            return one->object.name.starts_with("GroundDust") && Distance(one->object.Position(), {0, 0, 10}) < 20;
        });
    };
    Box("Terrain", {0, 0, 10}, {20, 0.8f, 3});
    Tank(1, {0, 0.1f, -20})->throttle = 1;
    Run(2);
    EXPECT_EQ(puffsAhead(), 0);
    Run(1.5);
    EXPECT_GT(puffsAhead(), 0);
    EXPECT_LE(puffsAhead(), 10) << "once a bout, not in each frame";
}

TEST_F(Battlefield, AShellThrowsUpEarthButNotInWater) {
    Templates::Build("map", "Map : MapParticles water=arena/water");
    for (const bool inWater : {true, false}) {
        // Under the arena's water, or above it.
        EffectPoolDispatcher::GetFromPool(Templates::Load("HitGround"), {30, inWater ? -3.f : 3.f, -104}, Quat{});
        Run(0.3);
        for (const auto& one : Scenes::FindAll<ParticleSystem>())
            if (one->object.Position().x == 30) EXPECT_EQ(one->IsPlaying(), !inWater) << one->object.name;
        Run(2);
    }
}

TEST_F(Battlefield, AnEngineGainsTorqueFasterThanItLosesIt) {
    const auto engine = SceneObject::Create("Car")->Add<EngineController>();
    for (int i = 0; i < 160; i++) engine->Acceleration(4);  // by 0.0125 each time
    EXPECT_NEAR(engine->AccelerationProgress(), 0.5f, 0.001f);
    for (int i = 0; i < 640; i++) engine->Acceleration(0);  // eight times slower: from 2 to 1
    EXPECT_NEAR(engine->Torque, 1, 0.001f);
    EXPECT_FALSE(engine->IsAccelerating() || engine->IsChangingDirection());
    engine->Acceleration(-2);
    EXPECT_TRUE(engine->IsChangingDirection());
    EXPECT_EQ(engine->AccelerationProgress(), 0);
    engine->Stop();
    EXPECT_EQ(engine->Torque, 0);
}
