#include "game/world/map/Map.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/foundation/tools/SceneObjectExtensions.h"
#include "game/hangar/settings/Settings.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Map, Component, outlineGrid, mapCenter, mapCollider, cameraClippingDistance, isDark)

void Map::WhenWoken() {
    if (Instance)
        return DT::LogError("Awaking Map '{0}', found another instance on scene: '{1}'!", GOExtensions::GetPath(&object),
                            GOExtensions::GetPath(&Instance->object));
    Instance = this;
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &Map::OnMainTankAppeared});
    Dispatcher::Subscribe(EventId::BeforeReconnecting, {this, &Map::OnBeforeReconnecting});
}

void Map::WhenDestroyed() {
    if (Instance == Ref(this)) Instance = {};
}

void Map::BeforeFirstFrame() {
    if (outlineGrid) {
        outlineGridColor = outlineGrid->OwnMaterial()->Colour("_Color");
        outlineGridReach = outlineGrid->Bounds().Size() * 0.5f;
    }

    if (const auto warning = Scenes::FindTagged("outOfMapWarningCol")) outOfMapWarningCol = warning->Get<Collider>();
    if (const auto outer = Scenes::FindTagged("outOfMapCol")) {
        outOfMapCol = outer->Get<Collider>();
        mapCenterPos = outer->Position();
    }
}

void Map::OnMainTankAppeared() {
    outOfMapGridFading.Stop();
    outOfMapGridFading = Run(OutOfMapGridFading());
    Settings::SetQuality();
}

void Map::OnBeforeReconnecting() {
    outOfMapGridFading.Stop();
}

Routine Map::OutOfMapGridFading() {
    while (outlineGrid && BattleController::MyVehicle()) {
        // It begins at 0.84 of the way from its middle to the nearest side.
        constexpr float begins = 0.7f;  // squared
        const Vec3 away = BattleController::MyVehicle()->object.Position() - outlineGrid->object.Position();
        const float way = std::max(std::abs(away.x) / outlineGridReach.x, std::abs(away.z) / outlineGridReach.z);
        const float fade = Clamp01((way * way - begins) / begins);
        SetActiveOutlineGrid(fade > 0);
        outlineGridColor.a = fade;
        outlineGrid->OwnMaterial()->Colour("_Color", outlineGridColor);
        co_await RealSeconds(0.1);
    }
}

void Map::SetActiveOutlineGrid(bool active) {
    if (outlineGrid && outlineGrid->Enabled() != active) outlineGrid->Enabled(active);
}

Vec3 Map::FindRandomPointOnMap() {
    const Box bounds = mapCollider->Bounds();
    const Vec3 from{MiscTools::RandomBetween(bounds.min.x, bounds.max.x), bounds.max.y - 10,
                    MiscTools::RandomBetween(bounds.min.z, bounds.max.z)};
    return Physics::Ray(from, -Vec3::Up).point;
}
