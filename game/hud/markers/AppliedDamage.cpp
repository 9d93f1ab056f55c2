#include "game/hud/markers/AppliedDamage.h"

#include "game/battle/course/BattleController.h"
#include "game/foundation/events/EventInfo_U.h"

std::optional<AppliedDamage> AppliedDamage::Of(EventInfo* info) {
    const auto* hit = info->As<EventInfo_U>();
    if (!hit || hit->objects.size() < 3) return {};
    const auto victimId = (*hit)[0].Get<int>(), damage = (*hit)[1].Get<int>(), attackerId = (*hit)[2].Get<int>();
    if (!victimId || !damage || !attackerId) return {};
    return AppliedDamage{*victimId, *damage, *attackerId};
}

std::optional<AppliedDamage> AppliedDamage::ToOwnVehicle(EventInfo* info) {
    const auto hit = Of(info);
    return hit && BattleController::MyVehicle() && hit->victimId == BattleController::MyPlayerId() ? hit : std::nullopt;
}
