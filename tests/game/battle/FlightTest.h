#pragma once

#include <gtest/gtest.h>

#include "engine/device/Log.h"
#include "engine/device/Preferences.h"
#include "engine/objects/Scenes.h"
#include "game/hangar/settings/Settings.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "tests/game/battle/BattleScene.h"

// The player in the first vehicle of an edition that flies.
template <class Controller>
struct FlightTest : BattleScene, testing::Test {
    FlightTest(const std::string& map, int bots, int quality = 3) {
        TakeVehiclesOfEdition();
        GameManager::SetMainVehicle({1, Shared<VehicleUpgrades>::Make(1)});
        Preferences::SetInt("GraphicsLevel", quality);
        Settings::SetQuality();
        GameData::battleDuration = GameData::maxInactivityTime = INFINITY;
        GameData::minBotCount = GameData::maxBotCount = bots;
        Realtime().clock = [] { return 1 + Now::time; };
        Realtime().OfflineMode(true);
        Load(map);
        while (!BattleController::MyVehicle() || !BattleController::MyVehicle()->IsAvailable()) BattleFrame();
        ship = BattleController::MyVehicle().As<Controller>();
        log.emplace();
        Fly(0.1);
    }
    ~FlightTest() override {
        for (const auto& line : log->Lines()) EXPECT_NE(line.level, Log::Level::Error) << line.text;
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    static void Fly(double seconds, const std::function<void()>& eachFrame = [] {}) {
        for (const double end = Now::time + seconds; Now::time < end; eachFrame()) BattleFrame();
    }
    static void Hold(Key key, double seconds) {
        RawInput::Take({RawEvent::Kind::KeyDown, static_cast<int>(key), {}, {}});
        Fly(seconds);
        RawInput::Take({RawEvent::Kind::KeyUp, static_cast<int>(key), {}, {}});
    }
    void Put(Vec3 at, Quat rotation = {}) const { ship->MakeRespawn(at, rotation, true); }
    Vec3 Nose() const { return ship->object.Rotation().Forward(); }

    static size_t ShellsInFlight() { return Scenes::FindAll<Shell>().size(); }
    // Shells are loaded by a thread, which these frames would outrun.
    static void LoadShell(GunShellInfo::ShellType type) {
        const auto loading = ShellPoolManager::GetShell(GunShellInfo::GetShellInfoForType(type).shellTemplateName);
        while (loading.Running()) BattleFrame();
    }
    // As if it had come from that player's device.
    template <class Info>
    static void Hear(int sender, EventId id, Info info) {
        const Dispatcher::NetEventAdapter event{id, std::make_shared<Info>(std::move(info))};
        Dispatcher::instance->EventRaised(Dispatcher::DISPATCHER_EVENT_CODE, event, {sender, Realtime().Time()});
    }

    std::optional<Log::Record> log;  // from when it flies: loading misses the splash screen
    Ref<Controller> ship;
};
