#include "game/battle/course/TankUnderground.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TankUnderground, Component)

// Each part of a vehicle enters separately, but the first has already moved the whole vehicle away. The last condition skips the rest.
void TankUnderground::WhenEntered(Ref<Collider> visitor) {
    const auto vehicle = visitor->object.GetAbove<VehicleController>();
    if (!vehicle || !vehicle->IsMine()) return;
    const auto zone = object.GetFirstBelow<Collider>();
    if (zone->Bounds().Overlaps(vehicle->GetEntireAimBounds())) vehicle->MakeRespawnForced(/*restoreLife=*/false);
}
