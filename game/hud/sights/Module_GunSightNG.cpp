#include "game/hud/sights/Module_GunSightNG.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(Module_GunSightNG, TwoStateGunSight, gunsightWrapper, leftBrace, rightBrace, sprCrosshair, additiveX, targetLockGunsightWrapper,
            targetLockGunsight, minTargetLockGunsightSize)

void Module_GunSightNG::WhenWoken() {
    TwoStateGunSight::WhenWoken();
    Dispatcher::Subscribe(EventId::TargetLockChanged, this, &Module_GunSightNG::OnTargetLockChanged);
    initialPos = std::abs(leftBrace->object.pose.position.x);
    maxPos = initialPos + additiveX;
    targetLockGunsight->object.Active(false);
}

void Module_GunSightNG::ShowState(States) {
    const std::string look = State() == States::Target ? "target" : "static";
    leftBrace->picture = rightBrace->picture = "gunsight_frame_" + look;
    sprCrosshair->picture = "gunsight_crosshair_" + look;
}

void Module_GunSightNG::ShowTargetGunSight(Vec3 worldPoint, float) {
    gunsightWrapper->Active(true);
    GlideMark(*gunsightWrapper, worldPoint);
}

void Module_GunSightNG::ShowStaticGunSight(Vec3 worldPoint) {
    if (State() != States::Static) return;
    gunsightWrapper->Active(true);
    PutMark(*gunsightWrapper, worldPoint);
}

// In this event, `lock` names the target. In SACLOSAimed, it names the player whose missile has locked on.
void Module_GunSightNG::OnTargetLockChanged(const LockOn& lock) {
    lockedTarget = lock.isLocked ? BattleController::Vehicle(lock.playerId) : nullptr;
    targetLockGunsight->object.Active(bool(lockedTarget));
}

void Module_GunSightNG::EachFrame() {
    const auto vehicle = BattleController::MyVehicle();
    if (!vehicle) return;
    MoveBraces(vehicle->WeaponReloadingProgress());
    TwoStateGunSight::EachFrame();
    targetLockGunsight->object.Active(bool(lockedTarget));  // its player may have left
    if (lockedTarget) FrameLockedTarget();
}

void Module_GunSightNG::MoveBraces(float reloaded) {
    if (HelpTools::Approximately(reloaded, 1.f, 0.0001f)) return;  // they stay where they are, nearly closed
    const float curPos = Lerp(maxPos, initialPos, reloaded);
    Vec3& left = leftBrace->object.pose.position;
    left.x = -curPos;
    rightBrace->object.pose.position = {curPos, left.y, left.z};
}

void Module_GunSightNG::FrameLockedTarget() {
    // 1. The part of the screen that the corners of its box cover.
    const Box bounds = lockedTarget->GetEntireAimBounds();
    Box seen;
    for (float x : {bounds.min.x, bounds.max.x})
        for (float y : {bounds.min.y, bounds.max.y})
            for (float z : {bounds.min.z, bounds.max.z})
                if (const auto corner = ScreenPoint({x, y, z})) seen.Hold(*corner);
    if (seen.Empty()) return;

    // 2. Put the frame around it.
    targetLockGunsight->dimensions = {std::max(seen.Size().x / targetLockGunsight->scale.x, minTargetLockGunsightSize.x),
                                      std::max(seen.Size().y / targetLockGunsight->scale.y, minTargetLockGunsightSize.y)};
    PutMark(*targetLockGunsightWrapper, bounds.Centre());
}
