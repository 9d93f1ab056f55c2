#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/animation/Animation.h"
#include "engine/data/Templates.h"
#include "engine/math/Maths.h"
#include "engine/models/Mesh.h"
#include "engine/objects/Frame.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/rooms/Rooms.h"
#include "game/battle/connection/BattleConnectManager.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/battle/course/InstantiationData.h"
#include "game/battle/course/SpawnPoints.h"
#include "game/battle/course/TankUnderground.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/events/EventInfo_U.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/effects/CrashableVehicleAircraft.h"
#include "game/vehicles/gear/Wheel.h"
#include "game/vehicles/weapons/AimingControllerNG.h"
#include "game/world/effects/EffectPoolDispatcher.h"
#include "harness/StartedGame.h"
#include "tests/game/vehicles/DrivenTank.h"

// Rolling ground with a flat place in its middle.
inline float Height(float x, float z) {
    const float rise = Clamp01((std::sqrt(x * x + z * z) - 30) / 30);
    return rise * (4 * std::sin(x * 0.06f) * std::cos(z * 0.05f) + 1.2f * std::sin(x * 0.21f + z * 0.17f));
}

inline Shared<Mesh> Hills(float size, int cells) {
    std::vector<Mesh::Vertex> points;
    std::vector<uint32_t> triangles;
    for (int row = 0; row <= cells; ++row)
        for (int column = 0; column <= cells; ++column) {
            const float x = (column / float(cells) - 0.5f) * size, z = (row / float(cells) - 0.5f) * size;
            points.push_back({.position = {x, Height(x, z), z}, .normal = Vec3::Up});
            if (row == cells || column == cells) continue;
            const uint32_t a = row * (cells + 1) + column, b = a + cells + 1;
            for (uint32_t corner : {a, b, a + 1, a + 1, b, b + 1}) triangles.push_back(corner);
        }
    return Shared<Mesh>::Make("hills", points, triangles);
}

// An offline battle of one player, with tanks as the content has them.
struct Battlefield : StartedGame, testing::Test {
    static constexpr int wholeArmor = 700, plainAttack = 115, plainRateOfFire = 20;  // of every tank here

    Battlefield()
        : Battlefield([] {
              Realtime().OfflineMode(true);
              Realtime().CreateRoom({});
          }) {}
    explicit Battlefield(const std::function<void()>& enterRoom) {
        // Loading takes a few frames, and the tests need this content at once.
        for (const char* bundle : {"drovane/vehicles", "drovane/specialobjects", "drovane/stickers"}) {
            const auto opened = ContentBundles::ContentBundleManager::LoadContentBundle(bundle);
            while (opened.Running()) BattleFrame();
        }
        ProfileInfo::accomplishedTutorials[Tutorials::battleTutorial] = true;
        Rooms::Start();
        enterRoom();

        auto battle = SceneObject::Create("Battle");
        battle->Add<Disconnect::BattleConnectManager>();
        battle->Add<EffectPoolDispatcher>();
        battle->Add<NetworkView>()->Id(1);
        battle->Add<BattleController>();
        auto ground = SceneObject::Create("Ground");
        ground->layer = Layers::Named("Terrain");
        ground->Add<MeshCollider>()->mesh = Hills(400, 160);
        GameData::maxInactivityTime = INFINITY;

        // Friends and foes differ only when the player's own tank exists. It stands out of the tests' way.
        BattleController::SetMainVehicle(Make<TankControllerDV>(2, {150, 0.1f, 150}, 0, Realtime().AllocateViewId()));
        Dispatcher::Send(EventId::MainTankAppeared);
    }
    ~Battlefield() override {
        Frame::DestroyEverything();
        Realtime().OfflineMode(false);
    }

    static void Run(double seconds, const std::function<void()>& eachFrame = [] {}) {
        for (const double end = Now::time + seconds; Now::time < end;) {
            BattleFrame();
            eachFrame();
        }
    }

    static Ref<SceneObject> Box(const char* layer, Vec3 at, Vec3 size, Quat turn = {}) {
        auto box = SceneObject::Create("Box");
        box->layer = Layers::Named(layer);
        box->pose = {at, turn};
        box->Add<BoxCollider>()->size = size;
        return box;
    }

    // The speeds of the catalogue's tanks, by id.
    static std::map<int, float> Speeds() {
        std::map<int, float> speeds;
        const auto catalogue = nlohmann::json::parse(std::ifstream(PACKED_CONTENT "/catalogues/vehicles.json"), nullptr, true, true);
        for (auto& entry : catalogue.at("vehicles")) speeds[entry.at("id")] = entry.at("speed");
        return speeds;
    }

    // A tank that the test drives.
    static Ref<DrivenTank> Tank(int model, Vec3 at, float course = 0) {
        const auto tank = Make<DrivenTank>(model, at, course, Realtime().AllocateSceneViewId());
        tank->MakeRespawn(at, Quat::Euler(0, course, 0), /*restoreLife=*/true);
        return tank;
    }
    template <class Controller>
    static Ref<Controller> Make(int model, Vec3 at, float course, ViewId id) {
        const std::string name = (model < 10 ? "0" : "") + std::to_string(model) + "_DV_battle";
        return Make<Controller>(std::is_same_v<Controller, DrivenTank> ? DrivenTank::Template(name) : Templates::Load(name), model, at,
                                course, id);
    }
    template <class Controller>
    static Ref<Controller> Make(const Ref<SceneObject>& original, int model, Vec3 at, float course, ViewId id) {
        constexpr bool isBot = !std::is_same_v<Controller, TankControllerDV>;  // also the tank that the test drives
        const auto data = Shared<TankData>::Make();
        // Bots' numbers begin at 900. Here, the player's own tank has the first one.
        data->playerId = 900 + int(BattleController::allVehicles.size());
        data->speed = Speeds().at(model);
        data->maxArmor = data->armor = wholeArmor;
        data->attack = plainAttack;
        data->rof = plainRateOfFire;

        const auto made = original->Copy(Pose{at, Quat::Euler(0, course, 0)});
        const auto view = made->Get<NetworkView>();
        constexpr int noSuperWeapon = 0;
        constexpr double staysUntil = 1e9;
        view->instantiationData = isBot
                                      ? InstantiationDataBot(data, BotBehaviours::Target, staysUntil, noSuperWeapon, model).GetObjectArray()
                                      : InstantiationDataPlayer(data, noSuperWeapon, model).GetObjectArray();
        view->Id(id);
        const auto tank = made->Get<Controller>();
        tank->OnNetInstantiate(view);
        Run(0.5);
        EXPECT_TRUE(tank->IsInitialized());
        return tank;
    }
    static float AboveGround(const Ref<DrivenTank>& tank) {
        const Vec3 place = tank->object.Position();
        return place.y - Height(place.x, place.z);
    }
};
