#include "game/hud/cameras/FlightCameraController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/objects/Layers.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/hud/cameras/VehicleCameraCollision.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(FlightCameraController, BattleCamera, accelerationThreshold, acceleratedCamFOV, accelerationFOVChangeSpeed, respawnedCamFOV,
            shakingStartSpeed, accelerationRatio, vibrationFadeRatio, damageShakingAmplitude, damageShakingSpeedMin, damageShakingSpeedMax,
            damageShakingCurve, accelerationShakingAmplitudePosition, accelerationShakingAmplitudeLook, accelerationAccumulationMultiplier,
            accelerationAccumulationDecreaseSpeed, accelerationShakingCurveX, accelerationShakingCurveY, rotationSmooth,
            childRotationSmooth, noiseDuration, noiseEffect)

void FlightCameraController::WhenWoken() {
    BattleCamera::WhenWoken();
    FlightCamInstance = this;
    Dispatcher::Subscribe(EventId::TankTakesDamage, this, &FlightCameraController::OnTankTakesDamage);
    Dispatcher::Subscribe(EventId::ShellHit, this, &FlightCameraController::OnShellHit);
}

void FlightCameraController::Init() {
    BattleCamera::Init();
    myFlight = myVehicle.As<FlightController>();
    initialCamPosition = camTransform->pose.position = myFlight->cameraPosition;
    if (camTransform->Get<VehicleCameraCollision>()) return;  // after a reconnection only the vehicle is new
    initialCamRototation = camTransform->pose.rotation;
    camTransform->Add<VehicleCameraCollision>();
}

// --- which vehicle it shows

void FlightCameraController::SwitchToMyVehicle() {
    BattleCamera::SwitchToMyVehicle();
    flightInView = myFlight;
    camTransform->pose.position = initialCamPosition;
    camTransform->pose.rotation = initialCamRototation;
    boom = {};
    if (myFlight) object.Rotation(myFlight->object.Rotation());  // otherwise a new life would begin with a swing from the old view
}

void FlightCameraController::SwitchToKiller() {
    BattleCamera::SwitchToKiller();
    flightInView = killer.As<FlightController>();
    object.Rotation(killer->object.Rotation());  // otherwise the picture would swing round from the dead player's heading
}

// The player's death ends the jolt and the noise, and so does a kill by the player.
void FlightCameraController::OnVehicleKilled(const Kill& kill) {
    const int me = BattleController::MyPlayerId();
    if (kill.victimId != me && kill.attackerId != me) return;
    BattleCamera::OnVehicleKilled(kill);
    screenNoiseRoutine.Stop();
    SwitchNoise(false);
    StopShaking();
}

// The camera stays with the vehicle until BattleLeft, when the final table appears.
void FlightCameraController::OnBattleEnd() {
    StopRoutines();
    SwitchNoise(false);
}

// --- how it moves

float FlightCameraController::StepShare(float shareInStep) {
    return 1 - std::pow(1 - Clamp01(shareInStep), Now::frameTime / Now::physicsStep);
}

void FlightCameraController::EachFrameLate() {
    if (vehicleInView && currentState) currentState->CamMotion();
    KeepViewClear();
    if (vehicleInView) cam->subject.layers |= vehicleInView->OthersLayerMask();  // other vehicles can fly in between and hide it
}

void FlightCameraController::CamRegularMotion() {
    // 1. The rig stays at the vehicle's position, and turns after it with a delay.
    const Pose vehicle = vehicleInView->object.World();
    const Quat ahead = Quat::Look(lookPointTransform->Position() - vehicle.position, vehicle.rotation.Up());
    object.Position(vehicle.position);
    object.Rotation(Lerp(object.Rotation(), ahead, StepShare(rotationSmooth)));

    // 2. The camera moves on the rig, unless a jolt is moving it.
    if (flightInView && !IsDamageShaking) {
        Tremble();
        UpdateFieldOfView();
    }
    KeepOutOfScenery();
}

// Keeps the killer in the middle of the picture, not lower down where the player's own vehicle flies.
void FlightCameraController::ShowKillerMotion() {
    CamRegularMotion();
    camTransform->Rotation(Quat::Look(vehicleInView->object.Position() - camTransform->Position(), object.Rotation().Up()));
}

void FlightCameraController::Tremble() {
    // 1. Speeding up moves the point on the curves forward. Below the vehicle's minimum speed the progress is negative and adds nothing.
    const float progress = flightInView->PureAccelerationProgress();
    accumulatedAcceleration += std::max(progress - previousAccelerationProgress, 0.f) * accelerationAccumulationMultiplier;
    accumulatedAcceleration = MoveTowards(accumulatedAcceleration, 0, accelerationAccumulationDecreaseSpeed * Now::frameTime);
    if (progress >= 0) previousAccelerationProgress = progress;

    // 2. The curves move both the camera and the point that it looks at, each by a random fraction.
    const float phase = Repeat(accumulatedAcceleration, 1);
    const Vec3 swing{accelerationShakingCurveX.At(phase), accelerationShakingCurveY.At(phase), 0};
    const auto shake = [&](float amplitude) {
        return swing * Vec3{MiscTools::RandomBetween(0.25f, 1.f), MiscTools::RandomBetween(0.25f, 1.f), 0} * amplitude;
    };
    camTransform->pose.position = flightInView->cameraPosition + shake(accelerationShakingAmplitudePosition);
    const Vec3 lookAt = lookPointTransform->Position() + shake(accelerationShakingAmplitudeLook);
    const Quat look = Quat::Look(lookAt - camTransform->Position(), object.Rotation().Up());
    camTransform->Rotation(Lerp(camTransform->Rotation(), look, StepShare(childRotationSmooth)));
}

void FlightCameraController::UpdateFieldOfView() {
    if (!flightInView || !myFlight) return;
    // Only the player's own speed widens the view, not that of a killer in view. While the player is alive, myFlight is flightInView.
    const float speed = myFlight->IsAvailable() ? flightInView->CurrentSpeed() : 0;
    const bool fast = speed - myFlight->minSpeed > accelerationThreshold * (flightInView->MaxSpeed() - flightInView->minSpeed);
    cam->fieldOfView =
        MoveTowards(cam->fieldOfView, fast ? acceleratedCamFOV : DefaultCamFOV(), accelerationFOVChangeSpeed * Now::frameTime);
}

// The boom never gets very short. If that leaves the camera inside a rock, the rock isn't drawn.
void FlightCameraController::KeepOutOfScenery() {
    camTransform->Position(boom.End(*vehicleInView, object.Position(), camTransform->Position()));
}

// --- hits

void FlightCameraController::OnShellHit(const TakenHit& hit) {
    if (hit.victimId != BattleController::MyPlayerId() || !myFlight || !myFlight->IsAvailable()) return;
    const auto attacker = BattleController::Vehicle(hit.attackerId);
    if (!attacker || !VehicleController::IsPossible(hit.point)) return;
    // ShellHit gives the point in the victim's local space.
    DamageShake((attacker->object.Position() - myFlight->object.World().Point(hit.point)).Normalised());
}

void FlightCameraController::DamageShake(Vec3 direction) {
    if (!IsDamageShaking) damageShakeRoutine = Run(DamageShaking(direction));
}

Routine FlightCameraController::DamageShaking(Vec3 direction) {
    IsDamageShaking = true;
    const float speed = MiscTools::RandomBetween(damageShakingSpeedMin, damageShakingSpeedMax);
    const Vec3 localShakingDirection = camTransform->World().DirectionInside(direction);
    for (float progress = 0; progress < 1;) {
        camTransform->pose.position =
            initialCamPosition + localShakingDirection * (damageShakingCurve.At(progress) * damageShakingAmplitude);
        progress += Now::frameTime * speed;
        co_await NextFrame;
    }
    SwitchOffShaking();
}

void FlightCameraController::StopShaking() {
    damageShakeRoutine.Stop();
    SwitchOffShaking();
}

void FlightCameraController::SwitchOffShaking() {
    camTransform->pose.position = initialCamPosition;
    IsDamageShaking = false;
}

void FlightCameraController::OnTankTakesDamage(const TakenHit& hit) {
    if (hit.victimId == BattleController::MyPlayerId() && hit.damage > 0 && !noiseIsOnScreen)
        screenNoiseRoutine = Run(ScreenNoiseAppearing());
}

Routine FlightCameraController::ScreenNoiseAppearing() {
    SwitchNoise(true);
    co_await Seconds(noiseDuration);
    SwitchNoise(false);
}

void FlightCameraController::SwitchNoise(bool on) {
    if (!noiseEffect) return;
    noiseEffect->Active(on);
    noiseIsOnScreen = on;
}
