#pragma once

#include "engine/device/Preferences.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/world/quality/QualityManager.h"
#include "harness/BattleScene.h"

// Puts the player on a map, in the edition's vehicle `id` and among `bots` bots. `quality` is a GraphicsLevel: 3 is high.
struct Driver : BattleScene {
    explicit Driver(const std::string& map, int id = 1, int bots = 0, int quality = 3) {
        TakeVehiclesOfEdition();
        GameManager::SetMainVehicle({id, Shared<VehicleUpgrades>::Make(id)});
        Preferences::SetInt("GraphicsLevel", quality);
        DeviceSettings::SetQuality();
        GameData::BattleDuration = GameData::maxInactivityTime = INFINITY;
        GameData::minBotCount = GameData::maxBotCount = bots;
        Realtime().clock = [] { return 1 + Now::time; };  // above 0, as on the room server
        Realtime().OfflineMode(true);
        Load(map);
        const auto appears = [&] { return (vehicle = BattleController::MyVehicle()) && vehicle->IsAvailable(); };
        if (!Within(60, appears)) throw std::runtime_error("vehicle " + std::to_string(id) + " doesn't appear");
    }
    ~Driver() {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    static void Press(const std::vector<Key>& keys, RawEvent::Kind kind = RawEvent::Kind::KeyDown) {
        for (Key key : keys) RawInput::Take({kind, int(key)});
    }
    static void Hold(const std::vector<Key>& keys, double seconds, const std::function<void()>& eachFrame = [] {}) {
        Press(keys);
        for (const double end = Now::time + seconds; Now::time < end; eachFrame()) BattleFrame();
        Press(keys, RawEvent::Kind::KeyUp);
    }
    // Drives until the vehicle has moved `enough` metres or the time is up. Returns how many metres it moved.
    float Drive(const std::vector<Key>& keys, double seconds, float enough = INFINITY) const {
        const auto way = [&, from = vehicle->object.Position()] { return Distance(vehicle->object.Position(), from); };
        Press(keys);
        Within(seconds, [&] { return way() >= enough; });
        Press(keys, RawEvent::Kind::KeyUp);
        return way();
    }

    // Tries what a player would try: to back out, straight and with a turn to either side.
    bool ComesFree() const {
        constexpr float free = 4;                    // metres
        for (Key side : {Key::A, Key::D, Key::D}) {  // the first turn with D only undoes the one with A
            if (Drive({Key::S}, 2, free) >= free || Drive({Key::S, side}, 2, free) >= free) return true;
            Drive({side}, 1.5);
            if (Drive({Key::W}, 2, free) >= free) return true;
        }
        return false;
    }

    Ref<VehicleController> vehicle;
};
