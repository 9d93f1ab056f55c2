#pragma once

#include <optional>

struct EventInfo;

// What the events BattleChatCommand and ConsumableUsed tell: who, and which call or consumable.
struct PlayerAction {
    int playerId = 0, id = 0;

    static std::optional<PlayerAction> Of(EventInfo* info);  // none when it isn't such a payload
};
