#include "game/hud/controls/FireButtonHVR.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(FireButtonHVR, FireButtonBase, normalColor, reloadingColor, inactiveColor)

void FireButtonHVR::WhenWoken() {
    FireButtonBase::WhenWoken();
    Dispatcher::Subscribe(EventId::SACLOSAimed, this, &FireButtonHVR::OnSACLOSAimed);
    sprFireButton->colour = inactiveColor;
}

void FireButtonHVR::OnSACLOSAimed(const LockOn& lock) {
    const auto vehicle = BattleController::Vehicle(lock.playerId);
    if (!vehicle || !vehicle->IsMain()) return;
    StopBlinking();
    sprFireButton->colour = inactiveColor;
    if (lock.isLocked) StartBlinking(Blinking());
}

Routine FireButtonHVR::Blinking() {
    for (bool lit = false;; lit = !lit) {
        sprFireButton->colour = lit ? normalColor : inactiveColor;
        co_await Seconds(BLINKING_FREQUENCY);
    }
}
