#pragma once

#include "game/hud/sights/TwoStateGunSight.h"

class ProgressBarSectored;

// A warplane's sight: a fixed mark ahead, and on the target a ring that fills while the missile locks on.
class Module_GunSightHV : public TwoStateGunSight {
public:
    Ref<SceneObject> staticGunSightWrapper, targetGunSightWrapper;
    Ref<ProgressBarSectored> targetLockedBar;

    // Only moves the mark; ShowState shows it.
    void ShowTargetGunSight(Vec3 worldPoint, float /*distance*/) override { GlideMark(*targetGunSightWrapper, worldPoint); }
    void HideTargetGunSight() override;
    void ShowStaticGunSight(Vec3 worldPoint) override;
    Ref<IProgressBar> TargetLockedProgressBar() const override;

    void EachFrameLate() override;

protected:
    void ShowState(States previous) override;
    void OnOwnVehicleKilled() override { staticGunSightWrapper->Active(false); }
};
