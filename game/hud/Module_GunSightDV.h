#pragma once

#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/EventInfo.h"
#include "game/hud/IGunSight.h"
#include "game/hud/InterfaceModuleBase.h"

// The gun sight of the tank edition: one mark, on the point that the shell flies to.
class Module_GunSightDV : public InterfaceModuleBase, public IGunSight {
public:
    INNER_ENUM(States, Standart, Zoomed)

    Ref<Sprite> targetGunSight;
    Ref<TextMesh> lblDistance;  // may be missing
    float minGunsightScale = 0.8f, maxGunsightScale = 1;

    States State() const { return state; }
    void State(States value);

    void ShowTargetGunSight(Vec3 worldPoint, float distance) override;
    void HideTargetGunSight() override;
    void ShowStaticGunSight(Vec3) override {}
    void HideStaticGunSight() override {}
    Ref<IProgressBar> TargetLockedProgressBar() override { return {}; }

    void WhenWoken() override;
    void EachFrame() override;

private:
    void OnMainTankAppeared();
    void OnTankKilled(EventId id, EventInfo* info);
    void OnZoomStateChanged(EventId id, EventInfo* info);

    States state = States::Standart;
    bool wasGunSightEnabledForTutorialLesson = false;
};
