#pragma once

#include <gtest/gtest.h>

#include <set>

#include "engine/device/Log.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/vehicles/base/VehicleController.h"
#include "tests/game/battle/BattleScene.h"

// The edition's maps.
inline std::vector<std::string> Maps() {
    std::vector<std::string> maps;
    for (const Json& map : Catalogue("maps"))
        if (map.at("released") == true && map.at("scene") != "random_map") maps.push_back(map.at("scene"));
    return maps;
}

// All vehicles run the same code. So the sanitizers, which look for its mistakes and take their time, get the first of each group.
inline std::vector<int> Vehicles() {
#if __has_feature(address_sanitizer)
    constexpr bool isOneEnough = true;
#else
    constexpr bool isOneEnough = false;
#endif
    std::vector<int> ids;
    std::set<int> groups;
    for (const Json& vehicle : Catalogue("vehicles"))
        if (vehicle.at("released") == true && (groups.insert(vehicle.at("group").get<int>()).second || !isOneEnough))
            ids.push_back(vehicle.at("id"));
    return ids;
}

// The player alone on a map, in this vehicle.
struct Driver : BattleScene {
    Driver(const std::string& map, int id) {
        TakeVehiclesOfEdition();
        GameManager::SetMainVehicle({id, Shared<VehicleUpgrades>::Make(id)});
        GameData::battleDuration = GameData::maxInactivityTime = INFINITY;
        GameData::minBotCount = GameData::maxBotCount = 0;
        Realtime().clock = [] { return 1 + Now::time; };
        Realtime().OfflineMode(true);
        Load(map);
        const double end = Now::time + 60;
        while (!vehicle || !vehicle->IsAvailable()) {
            if (Now::time > end) throw std::runtime_error("vehicle " + std::to_string(id) + " doesn't appear");
            BattleFrame();
            vehicle = BattleController::MyVehicle();
        }
    }
    ~Driver() {
        Realtime().OfflineMode(false);
        Frame::DestroyEverything();
    }

    static void Hold(std::initializer_list<Key> keys, double seconds, const std::function<void()>& eachFrame = [] {}) {
        for (Key key : keys) RawInput::Take({RawEvent::Kind::KeyDown, static_cast<int>(key)});
        for (const double end = Now::time + seconds; Now::time < end; eachFrame()) BattleFrame();
        for (Key key : keys) RawInput::Take({RawEvent::Kind::KeyUp, static_cast<int>(key)});
    }

    Ref<VehicleController> vehicle;
};
