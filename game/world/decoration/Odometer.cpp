#include "game/world/decoration/Odometer.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/Format.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Odometer, Component)

void Odometer::WhenWoken() {
    textMesh = object.Get<TextMesh>();
}

void Odometer::EachFrame() {
    if (const auto vehicle = BattleController::MyVehicle()) textMesh->text = "Odometer: " + TextOf(vehicle->Odometer) + "m";
}
