#pragma once

#include "game/battle/course/BattleEvents.h"
#include "game/hud/panels/InterfaceModuleBase.h"
#include "game/hud/sights/IGunSight.h"

// What the sights of all editions share: when they are shown, and how their marks move.
class GunSightBase : public InterfaceModuleBase, public IGunSight {
public:
    void ShowStaticGunSight(Vec3) override {}
    void HideStaticGunSight() override {}
    Ref<IProgressBar> TargetLockedProgressBar() const override { return {}; }

    void WhenWoken() override;
    void EachFrame() override;

    // Moves a mark to where a point of the battle appears on the screen: gradually if near, in one jump if far. Call it each frame.
    static void GlideMark(SceneObject& mark, Vec3 worldPoint);
    static void PutMark(SceneObject& mark, Vec3 worldPoint);  // moves it there at once

protected:
    virtual void OnMainTankAppeared();
    virtual void OnOwnVehicleKilled() {}

private:
    void OnTankKilled(const Kill& kill);

    bool wasGunSightEnabledForTutorialLesson = false;
};
