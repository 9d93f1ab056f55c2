#include "game/vehicles/gear/TransmissionController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/cars/CarController.h"
#include "game/vehicles/cars/EngineController.h"
#include "game/vehicles/gear/Wheel.h"

SCENE_CLASS(TransmissionController, Component, inverse)

void TransmissionController::WhenWoken() {
    carController = object.Get<CarController>();
    wheels = object.GetBelow<Wheel>();
    is4WD = CheckFor4WD();
}

// The engine turns wheels in the mode Driving. Only the ground turns those in the mode Driven.
bool TransmissionController::CheckFor4WD() const {
    return std::ranges::all_of(wheels, [](auto& wheel) { return wheel->CheckMode(Wheel::Mode::Driving); });
}

void TransmissionController::Receive() {
    constexpr float STEERING_SMOOTHNESS_RATIO = 0.125f;
    CarController& car = *carController;
    const float currentDrivingSpinSpeed = car.IsBraking() ? 0 : car.engineController->Torque;  // despite its name, Torque is a speed
    Spin(currentDrivingSpinSpeed);
    TurnTowards(car.JoystickXAxis(), STEERING_SMOOTHNESS_RATIO);

    // Without four-wheel drive, all wheels also roll with the ground, so they turn by the sum of both. Today, all cars have it.
    const bool isCanMove = car.IsOnGround() && !HelpTools::Approximately(car.HorizontalTransformVelocity(), 0.f, 0.01f);
    const bool isHeld = car.IsHandBraking() || car.IsBraking() || car.IsTankTurning();
    const float currentDrivenSpinSpeed = isCanMove && !isHeld ? car.CurrentSpeed() : 0;
    if (!is4WD) Spin(currentDrivenSpinSpeed);
}

void TransmissionController::Spin(float speed, float yawRate) {
    const Pose place = object.World();
    for (auto& wheel : wheels) {
        // In the air nothing turns a wheel that the engine doesn't drive.
        if (wheel->CheckMode(Wheel::Mode::Driven) && !wheel->IsTouchedSomething()) continue;
        const float metres = (speed - yawRate * place.PointInside(wheel->object.Position()).x) * Now::frameTime;
        const float degrees = metres / wheel->Radius() * Degrees;
        Quat& rotation = wheel->object.pose.rotation;
        rotation = (rotation * Quat::AngleAxis(inverse ? -degrees : degrees, Vec3::Right)).Normalised();
    }
}

void TransmissionController::Turn(float value) {
    for (auto& wheel : wheels) wheel->Turn(value);
}

void TransmissionController::TurnTowards(float requiredTurnValue, float share) {
    currentTurnValue = Lerp(currentTurnValue, requiredTurnValue, share);
    Turn(currentTurnValue);
}
