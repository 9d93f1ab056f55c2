#include "game/vehicles/flying/AircraftController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Contact.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/hud/controls/ThrottleLevel.h"
#include "game/vehicles/effects/VehicleEffectsControllerHVR.h"
#include "game/vehicles/flying/AircraftAnimationController.h"
#include "game/world/quality/QualityManager.h"

SCENE_CLASS(AircraftController, FlightController, animationController, maxInclineAngle, inclineSmooth, verticalTorqueAcceleration,
            horizontalTorqueAcceleration, torqueBrake, stabilizationDelay, minUnstabilizedAngle, rocketLaunchPoints, rocketGuidanceSound)

// ---- Its life

Task<> AircraftController::OnNetInstantiate(Ref<NetworkView> view) {
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, {this, &AircraftController::OnSecondaryWeaponUsed});
    co_await FlightController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    SetRocketGuidanceAudio();
    SetAimLimits();
    effectsController = object.Get<VehicleEffectsControllerHVR>();
}

void AircraftController::CheckContent() {
    if (!object.Child("Body")) return;  // a template that others complete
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
    return IsMine() ? QualityManager::CurrentQualityLevel : 1;  // at 1 others' planes have no trails and no smoke
}

void AircraftController::EachFrame() {
    if (!IsInitialized()) return;
    FlightController::EachFrame();
    if (!IsAvailable()) return;

    // 1. Its speed.
    if (IsMine()) {
        MoveStaticGunsight();
        FollowThrottle(ThrottleLevel::Value);
    } else {
        FollowOwnersSpeed();
    }
    if (IsMain()) effectsController->UpdateEffects(accelerationDirection);

    // 2. Its weapons.
    if (IsMine() && IsRequireSecondaryFire()) UseSecondaryWeapon(ShellType::Missile_SACLOS);
    if (burst) PrimaryFire();  // also others' planes: their owners tell only when a burst begins and ends
}

// ---- Flight

void AircraftController::MovePlayer() {
    animationController->Receive();  // moves propellers and rudders, also of planes that others fly
    if (!IsInitialized() || !IsMine() || !IsAvailable()) return;

    const float x = XAxisControl(), y = YAxisControl();
    if (x != 0 || y != 0) MarkActivity();
    FlyAhead();
    Steer(x * horizontalTorqueAcceleration, y * verticalTorqueAcceleration, torqueBrake);
    FlyOff();
    Bank(-x * maxInclineAngle, inclineSmooth);
    SetEngineNoise(std::abs(AccelerationProgress()));
    DecideOnStabilization(y);
    StoreVehiclePosition();
}

// Of the controls, only one that pushes the nose down (y above 0) keeps the wings from levelling. In a turn they must level, or a climb
// would become a dive.
void AircraftController::DecideOnStabilization(float y) {
    angleToHorizon = std::abs(90 - Angle(object.Rotation().Forward(), Vec3::Up));
    // The template's angle counts without its sign.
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

// A plane takes no damage from what it touches. It flies off in one direction until its nose points there: if it were only thrown back, it
// would fly into the same rock again.
void AircraftController::PushOff(const Contact& contact) {
    constexpr float steepness = 0.2f;  // of the way off, at the first touch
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
