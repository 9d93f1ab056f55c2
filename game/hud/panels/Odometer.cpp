#include "game/hud/panels/Odometer.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/course/BattleController.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Odometer, Component)

void Odometer::WhenWoken() {
    textMesh = object.Get<TextMesh>();
}

void Odometer::EachFrame() {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) return;
    if (const int metres = RoundToInt(vehicle->Odometer); metres != std::exchange(shownMetres, metres))
        textMesh->text = Localizer::GetText("lblOdometer", {std::to_string(metres)});
}
