#include "game/vehicles/flying/AircraftAnimationController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/vehicles/flying/AircraftController.h"
#include "game/vehicles/flying/Propeller.h"

SCENE_CLASS(AircraftAnimationController, Component)

void AircraftAnimationController::BeforeFirstFrame() {
    aircraftController = object.Get<AircraftController>();
    ailerons = object.GetBelow<Aileron>();
    propellers = object.GetBelow<Propeller>();
    if (aircraftController) initialBodyLocalPosition = aircraftController->Body()->pose.position;
}

void AircraftAnimationController::Receive() {
    if (!aircraftController) return;
    AircraftController& aircraft = *aircraftController;
    if (!aircraft.IsAvailable()) return RestoreValues();
    // The player's own propellers follow the throttle at once. For other planes only the speed is known.
    SpinPropeller(aircraft.IsMain() ? aircraft.TargetSpeed() : aircraft.CurrentSpeed());
    if (!aircraft.IsMain()) return;

    requiredVerticalTurnValue = aircraft.YAxisControl();
    requiredHorizontalTurnValue = aircraft.XAxisControl();
    currentVerticalTurnValue = Lerp(currentVerticalTurnValue, requiredVerticalTurnValue, STEERING_SMOOTHNESS_RATIO);
    currentHorizontalTurnValue = Lerp(currentHorizontalTurnValue, requiredHorizontalTurnValue, STEERING_SMOOTHNESS_RATIO);
    TurnAilerons(Aileron::Steering::Horizontal, currentHorizontalTurnValue);
    TurnAilerons(Aileron::Steering::Vertical, currentVerticalTurnValue);

    aircraft.Body()->pose.position = initialBodyLocalPosition + MiscTools::RandomOnUnitSphere() * (aircraft.CurrentSpeed() * SHAKING_RATIO);
}

void AircraftAnimationController::RestoreValues() {
    aircraftController->Body()->pose.position = initialBodyLocalPosition;
}

void AircraftAnimationController::SpinPropeller(float value) {
    if (HelpTools::Approximately(value, 0.f)) return;
    for (auto& propeller : propellers) propeller->Rotate(value);
}

void AircraftAnimationController::TurnAilerons(Aileron::Steering steering, float value) {
    for (auto& aileron : ailerons) aileron->Turn(steering, value);
}
