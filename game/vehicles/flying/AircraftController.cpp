#include "game/vehicles/flying/AircraftController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Contact.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/effects/VehicleEffectsControllerHVR.h"
#include "game/vehicles/flying/AircraftAnimationController.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/world/quality/QualityManager.h"

SCENE_CLASS(AircraftController, FlightController, animationController, maxInclineAngle, inclineSmooth, verticalTorqueAcceleration,
            horizontalTorqueAcceleration, torqueBrake, stabilizationDelay, minUnstabilizedAngle, rocketLaunchPoints, rocketGuidanceSound)

// ---- Life cycle

Task<> AircraftController::OnNetInstantiate(Ref<NetworkView> view) {
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, this, &AircraftController::OnSecondaryWeaponUsed);
    co_await FlightController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    SetRocketGuidanceAudio();
    effectsController = object.Get<VehicleEffectsControllerHVR>();
}

void AircraftController::CheckContent() {
    if (!object.Child("Body")) return;  // a base template, which others complete
    const auto require = [&](bool isThere, const char* part) {
        if (!isThere) DT::LogError(&object, "The plane lacks '{0}'", part);
    };
    require(bool(shipTransform), "shipTransform");
    require(bool(animationController), "animationController");
    require(bool(object.Get<VehicleEffectsControllerHVR>()), "VehicleEffectsControllerHVR");
    require(!shootEffectPoints.empty(), "shootEffectPoints");
    require(!rocketLaunchPoints.empty(), "rocketLaunchPoints");
}

int AircraftController::QualityLevel() const {
    return IsMine() ? QualityManager::CurrentQualityLevel : 1;  // planes with quality 1 have no trails and no smoke
}

void AircraftController::EachFrame() {
    if (!IsInitialized()) return;
    FlightController::EachFrame();
    if (!IsAvailable()) return;

    // 1. Its speed.
    if (IsMine()) {
        FollowThrottle(PlayerControls::throttle);
    } else {
        FollowOwnersSpeed();
    }
    if (IsMain()) effectsController->UpdateEffects(accelerationDirection);

    // 2. Its weapons.
    if (IsMine() && IsRequireSecondaryFire()) UseSecondaryWeapon(ShellType::Missile_SACLOS);
    if (burst) PrimaryFire();  // also for other players' planes, whose owners only send the start and the end of a burst
}

// ---- Flight

void AircraftController::MovePlayer() {
    animationController->Receive();  // also animates the planes of other players
    if (!IsInitialized() || !IsAvailable()) return;
    if (!IsMine()) return Bank(-SteeringOfClone() * maxInclineAngle, inclineSmooth);

    const float x = XAxisControl(), y = YAxisControl();
    if (x != 0 || y != 0) MarkActivity();
    FlyAhead();
    Steer(x * horizontalTorqueAcceleration, y * verticalTorqueAcceleration, torqueBrake);
    FlyOff();
    Bank(-x * maxInclineAngle, inclineSmooth);
    sounds->SetEngineNoise(std::abs(AccelerationProgress()));
    DecideOnStabilization(y);
    StoreVehiclePosition();
}

// The wings keep levelling unless the pilot pushes the nose down (y above 0). In turns they have to level, or a climb would become a dive.
void AircraftController::DecideOnStabilization(float y) {
    angleToHorizon = std::abs(90 - Angle(object.Rotation().Forward(), Vec3::Up));
    const bool wanted = y < StabilizationInputThreshold() && angleToHorizon < std::abs(minUnstabilizedAngle);
    if (wanted == stabilization) return;
    stabilization = wanted;
    if (wanted)
        stabilizationRoutine = Run(Stabilization());
    else
        stabilizationRoutine.Stop();
}

Routine AircraftController::Stabilization() {
    co_await Seconds(stabilizationDelay);
    while (stabilization) {
        TurnNoseToward(rb->Rotation().Forward());  // it points there already: this only levels the wings
        co_await NextFrame;
    }
}

void AircraftController::WhenContactBegins(const Contact& contact) {
    FlightController::WhenContactBegins(contact);
    PushOff(contact);
}

// Touching something doesn't damage a plane. It then flies in one direction until its nose points there. If it only bounced off, it would
// fly into the same rock again.
void AircraftController::PushOff(const Contact& contact) {
    constexpr float steepness = 0.2f;  // of the way out, at the first touch
    if (rb && !rb->kinematic && !PassBy(contact)) wayOff = TakeWayOff(contact.normal, steepness);
}

void AircraftController::FlyOff() {
    constexpr float turning = 90;    // degrees a second; the camera can't follow a faster turn
    constexpr float nearEnough = 3;  // degrees
    if (wayOff == Vec3{}) return;
    const Quat wanted = Quat::Look(wayOff);
    rb->Velocity(wayOff * currentSpeed);
    rb->Rotation(RotateTowards(rb->Rotation(), wanted, turning * Now::physicsStep));
    if (Angle(rb->Rotation(), wanted) < nearEnough) wayOff = {};
}
