#include "game/bots/flying/HelicopterBotController.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"

SCENE_CLASS(HelicopterBotController, HelicopterController)

void HelicopterBotController::EachPhysicsStep() {
    FlyingBotController::EachPhysicsStep();
    if (botAI && IsMine() && IsAvailable() && !IsCrashing()) KeepClear();
}

// Only hulls collide, so bots that want to be in the same place would get their rotors into each other. This makes them drift apart.
void HelicopterBotController::KeepClear() {
    constexpr float clear = 16, above = 6, fastest = 10;  // metres from mast to mast, metres, metres a second
    Vec3 velocity = rb->Velocity();
    for (const auto& [id, other] : BattleController::allVehicles) {
        if (!other || other == this || !other->IsAvailable()) continue;
        const Vec3 way = object.Position() - other->object.Position(), aside = ProjectOnPlane(way, Vec3::Up);
        if (std::abs(way.y) > above || aside.LengthSquared() > clear * clear) continue;
        const Vec3 away = aside.Normalised();
        velocity += away * std::max(0.f, fastest * (1 - aside.Length() / clear) - Dot(velocity, away));
    }
    rb->Velocity(velocity);
}

void HelicopterBotController::CopyKindSettings(const HelicopterController& native) {
    using H = HelicopterController;
    Copy(native, &H::forCam, &H::indicatorPoint, &H::ircmLaunchPoint, &H::targetPoint, &H::rocketLaunchPoints);
    Copy(native, &H::animationController, &H::inclineSmooth, &H::fireEffect, &H::smokeEffect);
    Copy(native, &H::shotSounds, &H::collisionSounds, &H::rocketThreatSound, &H::shootingSound, &H::shootingEndSound);
}
