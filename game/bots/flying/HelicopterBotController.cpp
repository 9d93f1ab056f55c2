#include "game/bots/flying/HelicopterBotController.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(HelicopterBotController, HelicopterController)

void HelicopterBotController::CopyKindSettings(const HelicopterController& native) {
    using H = HelicopterController;
    Copy(native, &H::forCam, &H::indicatorPoint, &H::ircmLaunchPoint, &H::targetPoint, &H::rocketLaunchPoints);
    Copy(native, &H::animationController, &H::inclineSmooth, &H::fireEffect, &H::smokeEffect);
    Copy(native, &H::shotSounds, &H::collisionSounds, &H::rocketThreatSound, &H::shootingSound, &H::shootingEndSound);
}
