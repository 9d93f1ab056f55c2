// How a car drives. Many parts of a step use what the last step has left, so their order matters.

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/sound/AudioSource.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/controls/HandBrakeButton.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/base/VehicleLayers.h"
#include "game/vehicles/cars/CarController.h"
#include "game/vehicles/cars/EngineController.h"
#include "game/vehicles/gear/TransmissionController.h"
#include "game/vehicles/sound/VehicleSounds.h"

namespace {
constexpr float ACTIVITY_THRESHOLD = 0.01f;
constexpr float standstill = 0.01f;  // metres a step
constexpr float MIN_SPEED = 0.05f, MIN_ROTATION_SPEED = 0.1f;
constexpr float MAX_FORCED_LANDING_QUALIFIER = 60, MIN_FORCED_LANDING_QUALIFIER = 12;  // m/s²

// Changes in the distance covered in a step, in metres.
constexpr float PRIMARY_HORIZONTAL_COLLISION_DETECTION_THRESHOLD = 0.38f;     // a crash that stops it
constexpr float SECONDARY_HORIZONTAL_COLLISION_DETECTION_THRESHOLD = 0.185f;  // one that is heard
constexpr float VERTICAL_COLLISION_DETECTION_THRESHOLD = 0.075f;              // a drop or a landing
}

void CarController::MovePlayer() {
    ReadControls();
    engineController->Acceleration(MaxSpeed() * joystickYAxis);
    ApplyBrakes();
    FindSpeed();
    StopWhenHeld();
    transmissionController->Receive();  // the wheels turn as it drives
    PlayDrivingSounds();

    // A fast car jumps far, a slow one drops like a stone.
    if (footing.StandUp(*rb)) {  // false while it is turned back onto its wheels
        if (isOnGround)
            DriveOnGround();
        else
            rb->Accelerate(-Vec3::Up * MoveTowards(MAX_FORCED_LANDING_QUALIFIER, MIN_FORCED_LANDING_QUALIFIER,
                                                   AccelerationProgress() * MAX_FORCED_LANDING_QUALIFIER));
    }
    MeasureTravel();
    isOnGround = footing.FindHold(*rb, isOnGround);
    rb->centreOfMass = newCenterOfMass;
}

void CarController::ReadControls() {
    joystickXAxis = Clamp(XAxisControl(), -1, 1);
    // Steering hard means full throttle: forwards, unless the driver wants to reverse.
    joystickYAxis = std::abs(joystickXAxis) > INPUT_THRESHOLD ? Sign(YAxisControl()) : YAxisControl();
    isBrakeButtonPressed = PlayerControls::GetButton("Brake") || HandBrakeButton::IsPressed();

    // Steering gently without throttle turns the car on the spot. With the brake it swings round.
    const bool onlySteers = !HelpTools::Approximately(joystickXAxis, 0.f) && HelpTools::Approximately(joystickYAxis, 0.f);
    isArcadePoliceTurning = onlySteers && isBrakeButtonPressed && !isHandBraking;
    isTankTurning = onlySteers && !isArcadePoliceTurning;
    if (onlySteers) joystickYAxis = std::abs(joystickXAxis);  // without the engine, the car wouldn't turn
    if (std::abs(joystickXAxis) > ACTIVITY_THRESHOLD || std::abs(joystickYAxis) > ACTIVITY_THRESHOLD) MarkActivity();
}

void CarController::ApplyBrakes() {
    // If it is too fast to swing round, it slides on the hand brake instead.
    isHandBraking = isArcadePoliceTurning ? AccelerationProgress() > arcadePoliceTurningAccelerationThreshold : isBrakeButtonPressed;
    isBraking = engineController->IsChangingDirection() && !isHandBraking;
}

float CarController::AccelerationProgress() const {
    return affectedByTerrainSpeed > 0 ? std::abs(currentSpeed) / affectedByTerrainSpeed : 0;
}

void CarController::FindSpeed() {
    // 1. A climb costs speed, by the square of its angle. A descent adds speed, but never beyond the top speed.
    const Quat rotation = object.Rotation();
    const float torque = engineController->Torque, fastest = MaxSpeed();
    const Vec3 level = ProjectOnPlane(rotation.Forward(), Vec3::Up).Normalised();
    const float climbingAngle = SignedAngle(level, rotation.Forward(), rotation.Right()) * Sign(torque);  // below 0 uphill
    const float root = climbingAngle * climbingResistanceQualifier * fastest, climbingResistance = root * std::abs(root);
    affectedByTerrainSpeed = Clamp(fastest + climbingResistance, 0, fastest);

    // 2. What the engine offers on this slope. A turn on the spot gets what the driver asks for at once; otherwise the engine speeds up.
    const float offered = isTankTurning ? engineController->RequiredTorque : torque + climbingResistance * Sign(torque);
    affectedByTerrainAvailableSpeed =
        Clamp(offered, -affectedByTerrainSpeed, affectedByTerrainSpeed) * (isMovingBackwards ? backwardsRatio : 1);

    // 3. What the brakes leave of that. While something holds the car, this speed stays low, too. Otherwise the car would leap when it
    // comes free.
    constexpr float slip = 3;  // metres a second by which the wheels may be faster than the car
    if (const float speed = LocalVelocity().z; isOnGround) currentSpeed = Clamp(currentSpeed, speed - slip, speed + slip);
    const float affectedByControlsAvailableSpeed = isTankTurning || AnyBrake() ? 0 : affectedByTerrainAvailableSpeed;
    currentSpeed = Lerp(currentSpeed, affectedByControlsAvailableSpeed, AnyBrake() ? brakingRatio : accelerationRatio);
}

// The engine stops when the car has rolled to a stop, or has crashed.
void CarController::StopWhenHeld() {
    const bool stands = horizontalTransformVelocity < standstill && !engineController->IsAccelerating();
    const bool stoodBefore = std::exchange(isStanding, stands);
    if (stands && !stoodBefore && stuckSound && !(skidAudio && skidAudio->IsPlaying()))
        AudioDispatcher::PlayClipAtPosition(stuckSound, object.Position());
    if (!stands && deltaHorizontalTansformVelocity <= PRIMARY_HORIZONTAL_COLLISION_DETECTION_THRESHOLD) return;
    engineController->Stop();
    currentSpeed = 0;
}

void CarController::PlayDrivingSounds() {
    const bool skids = skidAudio && skidAudio->IsPlaying();
    if (deltaHorizontalTansformVelocity > SECONDARY_HORIZONTAL_COLLISION_DETECTION_THRESHOLD && !skids && !isFallen)
        Collide(object.Position());
    sounds->SetEngineNoise(engineController->AccelerationProgress());
    if (skidAudio && !skids && AnyBrake() && isOnGround) skidAudio->Play();
    if (skids && !AnyBrake()) skidAudio->Stop();
}

void CarController::DriveOnGround() {
    // 1. The turn grows with the speed that the engine offers, so the car also turns on the spot. On the hand brake, it grows with the
    // speed that is left. Brakes let the car swing round.
    const float turningSpeed = isHandBraking ? currentSpeed : affectedByTerrainAvailableSpeed;
    const float affectedByControlsRotationSpeed = joystickXAxis * turningSpeed * (AnyBrake() ? brakeRotationRatio : rotationRatio) *
                                                  (isTankTurning ? tankTurningRotationRatio : 1) *
                                                  (isMovingBackwards ? backwardsRotationRatio : 1);
    const float easing = AnyBrake()      ? brakeRotationAccelerationRatio
                         : isTankTurning ? tankTurningRotationAccelerationRatio
                                         : rotationAccelerationRatio;
    currentRotationSpeed = Lerp(currentRotationSpeed, affectedByControlsRotationSpeed, easing);

    // 2. In a turn, part of the car's speed becomes sideways speed. Each step keeps a share of that, so the car slides.
    Vec3 requiredLocalVelocity = LocalVelocity();
    requiredLocalVelocity.z = std::abs(currentSpeed) > MIN_SPEED ? currentSpeed : 0;
    requiredLocalVelocity.x *= AnyBrake()                  ? brakeDriftRatio
                               : currentRotationSpeed != 0 ? driftRatio * engineController->AccelerationProgress()
                                                           : 0;
    isMovingBackwards = joystickYAxis < 0;
    float turn = isMovingBackwards && ProfileInfo::isInvert ? -currentRotationSpeed : currentRotationSpeed;
    const bool slipsOff = footing.SlipOff(requiredLocalVelocity, turn, MaxSpeed() * joystickYAxis);
    rb->Velocity(object.World().Direction(requiredLocalVelocity));

    // 3. Without a turn the ground's friction stops the spin.
    if (std::abs(currentRotationSpeed) <= MIN_ROTATION_SPEED && !slipsOff) return;
    Vec3 requiredLocalAngularVelocity = LocalAngularVelocity();
    requiredLocalAngularVelocity.y = turn;
    rb->Spin(object.World().Direction(requiredLocalAngularVelocity));
}

// Recognises crashes and landings by how the distance covered changes from step to step.
void CarController::MeasureTravel() {
    const Vec3 way = object.Position() - std::exchange(storedVehiclePosition, object.Position());
    const float storedHorizontalTransformVelocity = std::exchange(horizontalTransformVelocity, ProjectOnPlane(way, Vec3::Up).Length());
    const float storedVerticalTransformVelocity = std::exchange(verticalTransformVelocity, std::abs(way.y));
    Odometer += horizontalTransformVelocity;
    deltaHorizontalTansformVelocity = std::abs(storedHorizontalTransformVelocity - horizontalTransformVelocity);
    const float deltaVericalTansformVelocity = std::abs(storedVerticalTransformVelocity - verticalTransformVelocity);
    isFallen = deltaVericalTansformVelocity > VERTICAL_COLLISION_DETECTION_THRESHOLD;
    if (isFallen) AudioDispatcher::PlayClipAtPosition(CollectionExtensions::GetRandomItemOrDefault(jumpSounds), object.Position());
}

// The car counts as on the ground from the third wheel that touches it until the last one leaves. It also does when one of only two wheels
// leaves, because the other still touches the ground.
void CarController::WhenContactBegins(const Contact& contact) {
    if (contact.layer == terrainLayer) isOnGround = ++groundContacts > MIN_GROUND_CONTACTS;
}

void CarController::WhenContactStays(const Contact& contact) {
    if (IsMine()) footing.Meet(*rb, contact, joystickYAxis, layers->HitExceptSelfLayer());
}

void CarController::WhenContactEnds(const Contact& contact) {
    if (contact.layer == terrainLayer) isOnGround = --groundContacts != 0;
}

// ---- Another player's car

void CarController::AnimateClone() {
    const float speed = LocalVelocity().z, yawRate = LocalAngularVelocity().y;
    transmissionController->Spin(speed);
    transmissionController->Turn(speed < 0 ? -yawRate : yawRate);
    sounds->SetEngineNoise(CurrentSpeedRatio());
}
