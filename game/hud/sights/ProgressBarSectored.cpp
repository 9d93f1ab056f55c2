#include "game/hud/sights/ProgressBarSectored.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/tools/HelpToolsLooks.h"
#include "game/gui/tools/MiscToolsLooks.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(ProgressBarSectored, Component, sectors, externalCircle, normalColor, targetLockedColor, targetLockedColorStartAlpha,
            animationSpeed, animationMinAlpha, animationMaxAlpha)

void ProgressBarSectored::WhenWoken() {
    Dispatcher::Subscribe(EventId::SACLOSAimed, this, &ProgressBarSectored::OnSACLOSAimed);
}

void ProgressBarSectored::Init() {
    if (!std::exchange(isInited, true)) ShowState();
}

void ProgressBarSectored::Percentage(float value) {
    Init();
    if (HelpTools::Approximately(value, percentage)) return;
    percentage = Clamp01(value);
    Refill();
}

void ProgressBarSectored::Refill() {
    const auto lit = size_t(percentage * float(sectors.size()));
    for (size_t i = 0; i < sectors.size(); ++i) sectors[i]->colour.a = i < lit ? 1 : 0;
}

void ProgressBarSectored::State(BarState value) {
    if (std::exchange(state, value) != value) ShowState();
}

void ProgressBarSectored::ShowState() {
    const bool locked = state == BarState::FullProgress;
    externalCircle->picture = locked ? "sight auto red" : "sight auto";
    animationCurAlpha = targetLockedColorStartAlpha;
    HelpTools::SetColorToAllSpritesInCollection(sectors, locked ? targetLockedColor.WithAlpha(animationCurAlpha) : normalColor);
    if (state == BarState::Disabled) percentage = 0;
    if (!locked) Refill();
}

void ProgressBarSectored::OnHideGunSight() {
    State(BarState::Disabled);
    Percentage(0);
}

void ProgressBarSectored::EachPhysicsStep() {
    if (!isInited) return;
    State(HelpTools::Approximately(percentage, 1.f) ? BarState::FullProgress : percentage > 0 ? BarState::InProgress : BarState::Disabled);
    if (state == BarState::FullProgress) Pulse();
}

void ProgressBarSectored::Pulse() {
    animationCurAlpha += Now::physicsStep * animationSpeed * sign;
    MiscTools::SetSpritesAlpha(sectors, animationCurAlpha);
    if (animationCurAlpha >= animationMaxAlpha) sign = -1;
    if (animationCurAlpha <= animationMinAlpha) sign = 1;
}

void ProgressBarSectored::OnSACLOSAimed(const LockOn& lock) {
    const auto vehicle = BattleController::Vehicle(lock.playerId);
    if (!vehicle || !vehicle->IsMain()) return;
    blinkingRoutine.Stop();
    MiscTools::SetSpritesAlpha(sectors, 0);  // they light up again as the ring fills or pulses
    externalCircle->colour.a = 1;
    if (lock.isLocked && object.Shown()) blinkingRoutine = Run(Blinking());
}

Routine ProgressBarSectored::Blinking() {
    for (bool lit = false;; lit = !lit) {
        externalCircle->colour.a = lit ? 1 : 0;
        MiscTools::SetSpritesAlpha(sectors, externalCircle->colour.a);  // a full ring soon goes on pulsing instead
        co_await Seconds(BLINKING_FREQUENCY);
    }
}
