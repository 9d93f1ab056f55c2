#include "game/hud/markers/PlayerAction.h"

#include "game/foundation/events/EventInfo_U.h"

std::optional<PlayerAction> PlayerAction::Of(EventInfo* info) {
    if (const auto* pair = info->As<EventInfo_II>()) return PlayerAction{pair->int1, pair->int2};
    const auto* list = info->As<EventInfo_U>();
    if (!list || list->objects.size() < 2) return {};
    const auto playerId = (*list)[0].Get<int>(), id = (*list)[1].Get<int>();
    if (!playerId || !id) return {};
    return PlayerAction{*playerId, *id};
}
