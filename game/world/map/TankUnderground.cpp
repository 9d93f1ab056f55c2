#include "game/world/map/TankUnderground.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TankUnderground, Component)

// Each part of the vehicle enters by itself, but the first one has already brought the whole vehicle away: hence the last condition.
void TankUnderground::WhenEntered(Ref<Collider> visitor) {
    const auto vehicle = visitor->object.GetAbove<VehicleController>();
    if (!vehicle || !vehicle->IsMine()) return;
    const auto zone = object.GetFirstBelow<Collider>();
    if (zone->Bounds().Overlaps(vehicle->GetEntireAimBounds())) vehicle->MakeRespawnForced(/*restoreLife=*/false);
}
