#pragma once

#include <optional>

struct EventInfo;

// What the event TankDamageApplied tells the screen.
struct AppliedDamage {
    int victimId = 0, damage = 0, attackerId = 0;

    static std::optional<AppliedDamage> Of(EventInfo* info);            // none when it isn't such a payload
    static std::optional<AppliedDamage> ToOwnVehicle(EventInfo* info);  // none of hits on others, too
};
