#include "game/battle/course/BattleEvents.h"

#include "game/battle/course/BattleController.h"
#include "game/vehicles/consumables/EventInfo_IE.h"

int PlayerOf(EventInfo& info) {
    if (const auto* one = info.As<EventInfo_I>()) return one->int1;
    if (const auto* two = info.As<EventInfo_II>()) return two->int1;
    if (const auto* three = info.As<EventInfo_III>()) return three->int1;
    if (const auto* place = info.As<EventInfo_IIV>()) return place->int1;
    if (const auto* launch = info.As<EventInfo_IIIV>()) return launch->int1;
    if (const auto* effect = info.As<EventInfo_IE>()) return effect->playerId;
    const auto* list = info.As<EventInfo_U>();
    const int* first = list ? (*list)[0].Get<int>() : nullptr;
    return first ? *first : 0;
}

bool AppliedDamage::IsToOwnVehicle() const {
    return BattleController::MyVehicle() && victimId == BattleController::MyPlayerId();
}
