#include "game/bots/ground/TankBotControllerBase.h"

#include <cmath>

#include "engine/math/Maths.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/vehicles/weapons/AimingController.h"

// The closer the turret points to its target, the more slowly it turns. So it lags behind a target that crosses its line of fire, and
// players who keep moving are hard to hit.
void TankBots::TurnTurret(TankController& tank, BotAI& tankBotAI) {
    const auto turret = tank.Turret();
    if (!turret || !tankBotAI.Target()) return;

    // 1. How far to the side the target lies.
    const Pose gun = turret->World();
    float turn = Clamp(Dot((tankBotAI.Target()->object.Position() - gun.position).Normalised(), gun.rotation.Right()), -1, 1);
    tankBotAI.TurretAxisControl(turn);  // spare: nothing reads it, because step 3 turns the turret itself

    // 2. If the target is straight ahead, a turret that is being centred goes on with that.
    const float toCentre = DeltaAngle(turret->pose.rotation.EulerAngles().y, 0);
    if (!HelpTools::Approximately(turn, 0.f) || HelpTools::Approximately(toCentre, 0.f)) tank.TurretCentering = false;
    if (tank.TurretCentering) turn = Clamp(toCentre, -1, 1);
    if (HelpTools::Approximately(turn, 0.f)) return;

    // 3. The step, which never goes past the centre. At the speed of a player's turret, bots would hit twice as often as a beginner.
    constexpr float calm = 0.35f;
    const float step = turn * calm * tank.TurretRotationSpeed() * Now::frameTime;
    const bool isCentred = tank.TurretCentering && std::abs(step) > std::abs(toCentre);
    turret->pose.rotation = isCentred ? Quat{} : (turret->pose.rotation * Quat::Euler(0, step, 0)).Normalised();
}

Vec3 TankBots::ShotDirection(TankController& tank) {
    if (tank.TargetAimed() && tank.IsMine()) return (tank.TargetPosition() - tank.ShotPoint()->Position()).Normalised();
    return tank.CannonEnd()->Rotation().Forward();
}

// A bot that is hit in its weak spot turns on the shooter.
void TankBots::TellCritHit(TankController& shooter, const Physics::Hit& hit) {
    const VehicleController::AimPointInfo struck(hit.point, hit);
    if (struck.critZone && struck.target) struck.target->OnCritHit(&shooter);
}

// Copies what a bot's own template leaves out because the players' template sets it.
void TankBots::CopySettings(TankController& to, const TankController& from) {
    const auto copy = [&](auto... fields) { ((to.*fields = from.*fields), ...); };
    using T = TankController;
    copy(&T::data, &T::forCam, &T::lookPoint, &T::cameraEndPoint);
    copy(&T::shotTemplate, &T::hitTemplate, &T::tankHitTemplate, &T::terrainHitTemplate, &T::explosionTemplate, &T::shootEffectPoints);
    copy(&T::engineSound, &T::turretRotationSound, &T::shotSound, &T::blowSound, &T::explosionSound, &T::respawnSound, &T::collisionSounds);
    copy(&T::centerOfMass, &T::continuousFire, &T::shotCorrection, &T::turretRotationSpeedQualifier, &T::rotationSpeedQualifier);
}
