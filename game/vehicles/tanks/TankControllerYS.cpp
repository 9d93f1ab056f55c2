#include "game/vehicles/tanks/TankControllerYS.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/vehicles/gear/TankTransmission.h"

SCENE_CLASS(TankControllerYS, ProjectileTankController, idleSound, trackSound, rotationSound, accelerationSound, reverseSound,
            xAxisAccelerationStep, yAxisAccelerationStep, xAxisInertion, yAxisInertion, yAxisChangingDirectionInertion, rotationSpeedInZoom)

Task<> TankControllerYS::OnNetInstantiate(Ref<NetworkView> view) {
    transmissionController = object.Get<TransmissionControllerYS>();
    return ProjectileTankController::OnNetInstantiate(view);
}

void TankControllerYS::CheckContent() {
    ProjectileTankController::CheckContent();
    if (!object.Child("Body")) return;  // a base template, which others complete
    const std::pair<const char*, Shared<AudioClip>> clips[] = {{"idleSound", idleSound},
                                                               {"accelerationSound", accelerationSound},
                                                               {"trackSound", trackSound},
                                                               {"reverseSound", reverseSound},
                                                               {"shotSound", shotSound}};
    for (const auto& [name, clip] : clips)
        if (!clip) DT::LogError(&object, "The tank has no {0}", name);
}

void TankControllerYS::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    ProjectileTankController::Respawn(position, rotation, restoreLife);
    xAxisAcceleration = yAxisAcceleration = 0;
}

void TankControllerYS::EachPhysicsStep() {
    if (!IsInitialized() || !IsAvailable()) return;
    if (IsMine()) {
        MovePlayer();
        if (transmissionController) transmissionController->Receive();  // wheels turn as it drives
        if (!IsBot() && DeviceSettings::GraphicsLevel() >= GraphicsLevel::normalQuality)
            DrawSkidmarks(std::max(std::abs(curSpeed), std::abs(curMaxRotationSpeed)) >= SKIDMARK_SPEED_THRESHOLD);
    } else if (!IsBot()) {  // a bot's brain does this in each frame
        AnimateClone();
    }
}

// Called in each physics step, and for a bot also by its brain, so bots steer faster.
void TankControllerYS::MovePlayer() {
    if (!IsMine() || !IsAvailable()) return;
    CalcXAxisAcceleration();
    Drive(CalcYAxisAcceleration());
}

void TankControllerYS::AnimateClone() {
    if (!transmissionController) return;
    const float speed = LocalVelocity().z, yawRate = LocalAngularVelocity().y;
    transmissionController->Spin(speed, yawRate);
    transmissionController->Turn(speed < 0 ? -yawRate : yawRate);
}

// ---- Inertia

float TankControllerYS::CalcXAxisAcceleration() {
    return xAxisAcceleration = Accelerate(xAxisAcceleration, XAxisControl(), xAxisAccelerationStep, xAxisInertion, /*isTurnAxis=*/true);
}

float TankControllerYS::CalcYAxisAcceleration() {
    return yAxisAcceleration = Accelerate(yAxisAcceleration, YAxisControl(), yAxisAccelerationStep, yAxisInertion, /*isTurnAxis=*/false);
}

float TankControllerYS::Accelerate(float oldValue, float input, float step, float inertion, bool isTurnAxis) {
    const Trend trend = TrendOf(oldValue, input);
    if (trend == Trend::FallingForward || trend == Trend::FallingBackward) step *= inertion;
    if (oldValue * input < 0) step *= yAxisChangingDirectionInertion;  // never both: a change of sign has no trend

    const float most = step * Now::frameTime;
    // Sounds and effects follow the dispatcher's states.
    isTurnAxis ? stateDispatcher.RegisterRotation(oldValue, input) : stateDispatcher.RegisterMovement(oldValue, input, most);
    return MoveTowards(oldValue, input, most);
}

float TankControllerYS::RotationSpeed() {
    return MaxSpeed() * rotationSpeedQualifier * xAxisAcceleration;
}

float TankControllerYS::ZoomRotationSpeed() {
    return std::min(MaxSpeed() * rotationSpeedQualifier, rotationSpeedInZoom) * xAxisAcceleration;
}

// Above a climb of 30 degrees it loses upward speed, half of it straight up, so that it doesn't leap off the top of a slope.
Vec3 TankControllerYS::OnSlope(Vec3 velocity) {
    velocity.y *= Clamp01(1.5f - velocity.Normalised().y);
    return velocity;
}
