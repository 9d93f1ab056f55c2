#pragma once

#include <gtest/gtest.h>

#include "engine/objects/Scenes.h"
#include "game/battle/course/BattleController.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "harness/Driver.h"

// The player in the first vehicle of an edition that flies, a moment after it has appeared. `quality` is a GraphicsLevel.
template <class Controller>
struct FlightTest : Driver, testing::Test {
    explicit FlightTest(const std::string& map, int bots = 0, int quality = 3) : Driver(map, /*id=*/1, bots, quality) { Fly(0.1); }

    static void Fly(double seconds, const std::function<void()>& eachFrame = [] {}) { Hold(/*keys=*/{}, seconds, eachFrame); }
    void Put(Vec3 at, Quat rotation = {}) const { ship->MakeRespawn(at, rotation, /*restoreLife=*/true); }
    Vec3 Nose() const { return ship->object.Rotation().Forward(); }

    static size_t ShellsInFlight() { return Scenes::FindAll<Shell>().size(); }
    // Otherwise, the first shot would wait some frames until its shell is loaded.
    static void LoadShell(GunShellInfo::ShellType type) {
        const auto loading = ShellPoolManager::GetShell(GunShellInfo::GetShellInfoForType(type).shellTemplateName);
        while (loading.Running()) BattleFrame();
    }
    // Delivers an event as if that player's device had sent it.
    static void Hear(int sender, EventId id, EventInfo&& info) {
        const Dispatcher::NetEventAdapter event{id, {std::shared_ptr<void>(), &info}};  // a pointer that owns nothing
        BattleController::Instance->EventRaised(Dispatcher::DISPATCHER_EVENT_CODE, event, {sender});
    }

    Ref<Controller> ship = vehicle.As<Controller>();
};
