#include "game/world/map/Map.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/foundation/tools/SceneObjectExtensions.h"
#include "game/world/quality/QualityManager.h"

SCENE_CLASS(Map, Component, outlineGrid, mapCenter, mapCollider, cameraClippingDistance, isDark)

void Map::WhenWoken() {
    if (Instance)
        return DT::LogError("Awaking Map '{0}', found another instance on scene: '{1}'!", GOExtensions::GetPath(&object),
                            GOExtensions::GetPath(&Instance->object));
    Instance = this;
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &Map::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &Map::OnBeforeReconnecting);
}

void Map::WhenDestroyed() {
    if (Instance == Ref(this)) Instance = {};
}

void Map::BeforeFirstFrame() {
    if (const auto warning = Scenes::FindTagged("outOfMapWarningCol")) outOfMapWarningCol = warning->Get<Collider>();
    if (const auto outer = Scenes::FindTagged("outOfMapCol")) {
        outOfMapCol = outer->Get<Collider>();
        mapCenterPos = outer->Position();
    }

    if (!outlineGrid) return;
    outlineGridColor = outlineGrid->OwnMaterial()->Colour("_Color");
    mapReach = outlineGrid->Bounds().Size() * 0.5f;
}

void Map::OnMainTankAppeared() {
    outOfMapGridFading.Stop();
    outOfMapGridFading = Run(OutOfMapGridFading());
    DeviceSettings::SetQuality();  // applies the player's settings to this scene
}

void Map::OnBeforeReconnecting() {
    outOfMapGridFading.Stop();
}

Routine Map::OutOfMapGridFading() {
    while (outlineGrid && MyVehicle) {
        // The grid appears at 0.84 of the way from the middle to the nearest side. Planes fly through it, and a brighter one would dazzle.
        constexpr float begins = 0.7f;  // squared
        constexpr float brightest = 0.65f;
        const Vec3 away = MyVehicle->Position() - outlineGrid->object.Position();
        const float way = std::max(std::abs(away.x) / mapReach.x, std::abs(away.z) / mapReach.z);
        const float fade = std::clamp((way * way - begins) / (1 - begins), 0.f, brightest);
        SetActiveOutlineGrid(fade > 0);
        outlineGridColor.a = fade;
        outlineGrid->OwnMaterial()->Colour("_Color", outlineGridColor);
        co_await RealSeconds(0.1);
    }
}

void Map::SetActiveOutlineGrid(bool active) {
    if (outlineGrid && outlineGrid->Enabled() != active) outlineGrid->Enabled(active);
}

Vec3 Map::FindRandomPointOnMap() const {
    const Box bounds = mapCollider->Bounds();
    const Vec3 from{MiscTools::RandomBetween(bounds.min.x, bounds.max.x), bounds.max.y - 10,
                    MiscTools::RandomBetween(bounds.min.z, bounds.max.z)};
    return Physics::Ray(from, -Vec3::Up).point;
}
