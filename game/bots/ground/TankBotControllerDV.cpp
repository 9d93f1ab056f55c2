#include "game/bots/ground/TankBotControllerDV.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"

SCENE_CLASS(TankBotControllerDV, TankControllerDV, throttle, steering, turretTurn, fire)

float TankBotControllerDV::TurretAxisControl() {
    return Clamp(turretTurn, -1, 1) * TurretRotationSpeed() * Now::frameTime;
}

void TankBotControllerDV::EachFrame() {
    TankControllerDV::EachFrame();
    if (!IsInitialized() || !IsMine() || !IsAvailable()) return;
    Aiming();
    TurretRotation();
    if (IsRequirePrimaryFire()) PrimaryFire();
}
