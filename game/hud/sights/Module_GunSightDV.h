#pragma once

#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/EventInfo.h"
#include "game/hud/panels/InterfaceModuleBase.h"
#include "game/hud/sights/IGunSight.h"

// The gun sight of the tank edition: one mark where the shell would hit, red on an enemy.
class Module_GunSightDV : public InterfaceModuleBase, public IGunSight {
public:
    INNER_ENUM(States, Standart, Zoomed)

    Ref<Sprite> targetGunSight;
    Ref<TextMesh> lblDistance;
    float minGunsightScale = 0.8f, maxGunsightScale = 1;
    Colour freeColor, aimedColor;

    States State() const { return state; }
    void State(States value);

    void ShowTargetGunSight(Vec3 worldPoint, float distance) override;
    void HideTargetGunSight() override { aimed = false; }
    void ShowStaticGunSight(Vec3) override {}
    void HideStaticGunSight() override {}
    Ref<IProgressBar> TargetLockedProgressBar() override { return {}; }

    void WhenWoken() override;
    void EachFrame() override;
    void EachFrameLate() override;

private:
    void AimAlongGun();
    void Draw();
    void OnMainTankAppeared();
    void OnZoomStateChanged(EventId id, EventInfo* info);

    States state = States::Standart;
    bool aimed = false;  // at a vehicle
    Vec3 aimPoint;
    float aimDistance = 0;
    int shownMetres = -1;
    bool wasGunSightEnabledForTutorialLesson = false;
};
