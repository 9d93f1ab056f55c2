#include "game/hud/sights/Module_GunSightHV.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/sights/ProgressBarSectored.h"
#include "game/vehicles/flying/AircraftController.h"

SCENE_CLASS(Module_GunSightHV, TwoStateGunSight, staticGunSightWrapper, targetGunSightWrapper, targetLockedBar)

void Module_GunSightHV::EachFrameLate() {
    if (const auto plane = BattleController::MyVehicle().As<AircraftController>())
        TargetLockedProgressBar()->Percentage(plane->MissileAimProgress);
}

void Module_GunSightHV::ShowState(States) {
    State() == States::Target ? targetGunSightWrapper->Active(true) : HideTargetGunSight();
}

void Module_GunSightHV::HideTargetGunSight() {
    targetGunSightWrapper->Active(false);
    targetLockedBar->OnHideGunSight();
}

void Module_GunSightHV::ShowStaticGunSight(Vec3 worldPoint) {
    staticGunSightWrapper->Active(true);
    PutMark(*staticGunSightWrapper, worldPoint);
}

Ref<IProgressBar> Module_GunSightHV::TargetLockedProgressBar() const {
    return targetLockedBar.As<IProgressBar>();
}
