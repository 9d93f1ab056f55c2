#include "game/hud/controls/FireButtonHVR.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(FireButtonHVR, FireButtonBase, normalColor, reloadingColor, inactiveColor)

void FireButtonHVR::WhenWoken() {
    FireButtonBase::WhenWoken();
    Dispatcher::Subscribe(EventId::SACLOSAimed, {this, &FireButtonHVR::OnSACLOSAimed});
    sprFireButton->colour = inactiveColor;
}

void FireButtonHVR::OnSACLOSAimed(EventId, EventInfo* info) {
    const auto* lock = info->As<EventInfo_IB>();
    const auto vehicle = lock ? BattleController::Vehicle(lock->int1) : nullptr;
    if (!vehicle || !vehicle->IsMain()) return;
    StopBlinking();
    sprFireButton->colour = inactiveColor;
    if (lock->bool1) StartBlinking(Blinking());
}

Routine FireButtonHVR::Blinking() {
    for (bool lit = false;; lit = !lit) {
        sprFireButton->colour = lit ? normalColor : inactiveColor;
        co_await Seconds(BLINKING_FREQUENCY);
    }
}
