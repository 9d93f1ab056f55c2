#include "game/vehicles/flying/HelicopterController.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/QualityLevels.h"
#include "engine/math/Maths.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/flying/HelicopterAnimationController.h"
#include "game/vehicles/sound/VehicleSounds.h"

SCENE_CLASS(HelicopterController, FlightController, ircmLaunchPoint, targetPoint, rocketLaunchPoints, animationController, fireEffect,
            smokeEffect, rocketThreatSound, shootingSound, shootingEndSound, xSpeedRatio, ySpeedRatio, zSpeedRatio, xInertionRatio,
            yInertionRatio, zInertionRatio, rotationInertionRatio, yAccelerationRatio, maxInclineRatio, rotationInclineRatio, inclineSmooth,
            minDistanceToObstacle, shakingVelocity, xShakingVelocity)

// ---- Life cycle

Task<> HelicopterController::OnNetInstantiate(Ref<NetworkView> view) {
    using enum EventId;
    Dispatcher::Subscribe(SecondaryWeaponUsed, this, &HelicopterController::OnSecondaryWeaponUsed);
    Dispatcher::Subscribe(TankHealthChanged, this, &HelicopterController::OnHelicopterHealthChanged);
    Dispatcher::Subscribe(ShellStateChanged, this, &HelicopterController::OnShellStateChanged);
    Dispatcher::Subscribe(MissileThreat, this, &HelicopterController::OnMissileThreat);
    Dispatcher::Subscribe(StopBurstAimedFire, this, &HelicopterController::OnStopBurstAimedFire);
    Dispatcher::Subscribe(VehicleCrashing, this, &HelicopterController::OnVehicleCrashing);
    Dispatcher::Subscribe(HelicopterKilled, this, &HelicopterController::OnHelicopterKilled,
                          Dispatcher::EARLY_PRIORITY);  // before the handlers that count the kill
    Dispatcher::Subscribe(IRCMLaunched, this, &HelicopterController::OnIRCMLaunched);
    Dispatcher::Subscribe(WeaponReloaded, this, &HelicopterController::OnWeaponReloaded);
    co_await FlightController::OnNetInstantiate(view);
    if (!Alive() || !IsInitialized()) co_return;

    qualityLevel = IsMine() ? QualityLevels::Current() : 1;
    PrepareWeaponSounds();
    SetDamageEffects();
    AssignEnvironmentEffects();
    Run(Shaking());
    layerMask = Layers::Mask({"Terrain", "OutOfMap"});
}

// A helicopter that respawns while it is falling gets its full armour, too: its death has already been counted, so this is its next life.
void HelicopterController::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    FlightController::Respawn(position, rotation, restoreLife || IsCrashing());
    ForgetThreats();
    IsCrashing(false);
    isShotDown = false;
    SetDamageEffects();  // the event about its new armour came while it still counted as shot down
}

Vec3 HelicopterController::TargetPoint() const {
    return targetPoint ? targetPoint->Position() : object.Position();
}

void HelicopterController::EachPhysicsStep() {
    if (!IsInitialized() || !IsAvailable()) return;
    SetWaterEffects();
    MovePlayer();
}

void HelicopterController::EachFrame() {
    if (!IsInitialized()) return;
    FlightController::EachFrame();
    if (!IsAvailable()) return;

    if (!IsMine()) FollowOwnersSpeed();
    if (IsMain()) FollowPilot();
    if (burst) PrimaryFire();  // also for other players' helicopters, whose owners only send the start and the end of a burst
    if (IsMain() && !IsRequirePrimaryFire()) EndShootingSound();
}

// ---- The pilot's controls

void HelicopterController::FollowPilot() {
    // 1. This speed only tells rotors, engine sound and camera how hard it is working.
    const float input = std::max({std::abs(YAxisControl()), std::abs(YAxisAltControl()), std::abs(XAxisAltControl())});
    const float currentAcceleration =
        std::max({std::abs(YAxisAcceleration()), std::abs(YAxisAltAcceleration()), std::abs(XAxisAltAcceleration())});
    requiredSpeed = MaxSpeed() * input;
    currentSpeed = MaxSpeed() * currentAcceleration;

    // 2. Missile and flare.
    if (IsRequireSecondaryFire()) UseSecondaryWeapon(ShellType::Missile_SACLOS);
    if (IsRequireIRCMLaunch()) UseSecondaryWeapon(ShellType::IRCM);
}

float HelicopterController::YAxisControl() {
    return IsSteeredByTilt() ? GetAccelerometerValForScreenDimmension(/*isHorizontal=*/false)
                             : PlayerControls::GetAxis("Move Forward/Backward");
}

// Tilting the device far to the side strafes, even for players who otherwise steer with keys or a stick.
float HelicopterController::XAxisAltControl() {
    constexpr float farTilt = 0.5f;  // of gravity
    if (const float axis = PlayerControls::GetAxis("Strafe Left/Right"); !HelpTools::Approximately(axis, 0.f)) return axis;
    const float tilt = PlayerControls::Tilt().x;
    return std::abs(tilt) > farTilt ? Clamp(tilt, -1, 1) : 0;
}

float HelicopterController::YAxisAltControl() {
    if (PlayerControls::AreTaken()) return 0;
    const float axis = PlayerControls::GetAxis("Move Up/Down");
    return HelpTools::Approximately(axis, 0.f) && ProfileInfo::isSliderControl ? PlayerControls::throttle : axis;
}

// ---- Flight

// It responds to a control much faster than it comes to rest by itself.
float HelicopterController::Accelerate(float oldValue, float newValue, float step, float ratio) const {
    constexpr float INERTION_MULTIPLIER = 8;
    const bool easesOff = (newValue >= 0 && newValue < oldValue) || (newValue <= 0 && newValue > oldValue);
    return MoveTowards(oldValue, newValue, step * ratio * (easesOff ? 1 : INERTION_MULTIPLIER));
}

float HelicopterController::XAxisAcceleration() {
    return xAxisAcceleration = Accelerate(xAxisAcceleration, XAxisControl(), acceleration * Now::frameTime, rotationInertionRatio);
}

float HelicopterController::YAxisAcceleration() {
    return yAxisAcceleration = Accelerate(yAxisAcceleration, YAxisControl(), acceleration * Now::frameTime, zInertionRatio);
}

float HelicopterController::XAxisAltAcceleration() {
    return xAxisAltAcceleration = Accelerate(xAxisAltAcceleration, XAxisAltControl(), acceleration * Now::frameTime, xInertionRatio);
}

float HelicopterController::YAxisAltAcceleration() {
    const float wanted = IsCrashing() ? 0 : YAxisAltControl(), step = acceleration * yAccelerationRatio * Now::frameTime;
    return yAxisAltAcceleration = Accelerate(yAxisAltAcceleration, wanted, step, yInertionRatio);
}

void HelicopterController::MovePlayer() {
    if (animationController) animationController->Receive();
    if (!IsMine()) return;
    if (XAxisControl() != 0 || XAxisAltControl() != 0 || YAxisControl() != 0 || YAxisAltControl() != 0) MarkActivity();

    // 1. Its speed sideways and forward, relative to the hull.
    Vec3 requiredLocalVelocity = LocalVelocity();
    requiredLocalVelocity.x = xSpeedRatio * MaxSpeed() * XAxisAltAcceleration();
    requiredLocalVelocity.z = zSpeedRatio * MaxSpeed() * YAxisAcceleration();
    Vec3 velocity = rb->Rotation() * requiredLocalVelocity;

    // 2. It leans and turns.
    rb->Rotation(Lerp(rb->Rotation(), WantedAttitude(), inclineSmooth));

    // 3. Its height changes only as the pilot wants, however it leans.
    velocity.y = ySpeedRatio * MaxSpeed() * YAxisAltAcceleration();
    rb->Velocity(velocity);

    sounds->SetEngineNoise(std::abs(AccelerationProgress()));
    AvoidObstacles();
    StoreVehiclePosition();
}

// The nose dips with the forward axis and swings with the turn; the mast leans with strafe and turn. Flying backwards, it turns to the same
// side as forwards, unless the player has inverted the controls. Then it reverses like a car.
Quat HelicopterController::WantedAttitude() {
    const Quat now = rb->Rotation();
    const auto horizontal = [](Vec3 direction) { return ProjectOnPlane(direction, Vec3::Up).Normalised(); };
    const Vec3 right = horizontal(now.Right());

    const Vec3 upright{0, now.Up().y, 0};  // points down when it is upside down
    Vec3 look = horizontal(now.Forward()) - upright.Normalised() * (maxInclineRatio * YAxisAcceleration());
    const float turn = XAxisAcceleration(), sense = Sign(YAxisAcceleration());  // also 1 while it hovers
    // Calls YAxisAcceleration again on purpose: each call moves the axis one step, which affects how it flies.
    const bool keepsSense = Sign(YAxisAcceleration()) > 0 || (IsMain() && ProfileInfo::isInvert);
    // Backwards, `sense` is -1. The last factor cancels that, unless the player has inverted the controls.
    look += right * (turn * sense * (keepsSense ? 1.f : -1.f));

    const float strafe = XAxisAltAcceleration();
    return Quat::Look(look, Vec3::Up + right * (maxInclineRatio * (strafe + XAxisAcceleration() * rotationInclineRatio)));
}

// It slides along obstacles ahead, and stops climbing below a roof.
void HelicopterController::AvoidObstacles() {
    const auto probe = [&](Vec3 direction) {
        return Physics::Ray(object.Position(), direction, minDistanceToObstacle, layerMask, Physics::Triggers::Ignored);
    };
    Vec3 velocity = rb->Velocity();
    if (const Vec3 course = ProjectOnPlane(velocity, Vec3::Up).Normalised(); course != Vec3{})
        if (const auto obstacleHitInfo = probe(course)) velocity = ProjectOnPlane(velocity, obstacleHitInfo.normal);
    if (velocity.y > 0 && probe(Vec3::Up)) velocity.y = 0;
    rb->Velocity(velocity);
}
