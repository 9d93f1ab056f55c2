#include "game/bots/flying/AircraftBotController.h"

#include "engine/data/SceneClass.h"

// `spinDamping` belongs to FlyingBotController, which is a class template and has no such line.
SCENE_CLASS(AircraftBotController, AircraftController, spinDamping)

float AircraftBotController::ThrottleLevelInputAxis() {
    return botAI ? OwnBrain().ThrottleLevelInputLevelInputAxis() : 0;
}

float AircraftBotController::MissileAimingDuration() const {
    return AircraftController::MissileAimingDuration() * MISSILE_AIMING_DURATION_MULTIPLIER;
}

void AircraftBotController::UpdateSpeed() {
    IsMine() ? FollowThrottle(ThrottleLevelInputAxis()) : FollowOwnersSpeed();
}

void AircraftBotController::OnLeavingMap() {
    if (!IsFireLesson()) Run(RotateToMapCenter());  // a learner's first target only flies straight on
}

// `native` is the player's template of the same warplane. Whatever AircraftController lets a template set belongs here, too. The settings
// of FlightController have already been copied.
void AircraftBotController::CopyKindSettings(const AircraftController& native) {
    using A = AircraftController;
    Copy(native, &A::shotSounds, &A::collisionSounds, &A::rocketGuidanceSound);
    Copy(native, &A::indicatorPoint, &A::rocketLaunchPoints, &A::animationController);
    Copy(native, &A::maxInclineAngle, &A::inclineSmooth, &A::stabilizationDelay, &A::minUnstabilizedAngle);
    Copy(native, &A::verticalTorqueAcceleration, &A::horizontalTorqueAcceleration, &A::torqueBrake);
}
