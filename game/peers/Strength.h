#pragma once

#include <optional>
#include <vector>

#include "game/peers/VehicleLimits.h"

class VehicleController;

// What another player's vehicle can do now: what the catalogue gives it, and the effects whose cause was seen. A cause is a consumable that
// he can have reloaded, a bonus that he has touched, or what can be bought for the next life.
class Strength {
public:
    static constexpr float longestBonus = 30;  // seconds. BonusItem holds the content to it, and to VehicleLimits::StrongestBonus

    struct Firepower {
        float attack = 0, rocketAttack = 0, rof = 0;
    };
    static Firepower MostOf(VehicleController& vehicle);        // now, or when what still flies was fired
    static float LeastDamageRatio(VehicleController& vehicle);  // of what hits it

    static void Touch(VehicleController& vehicle, const VehicleEffect& effect);  // he may begin one such effect now
    static void Begin(VehicleController& vehicle);                               // a new life, for which he may have bought either bonus
    static VehicleEffect OfNextLife(BonusType bought);                           // Attack or Reload
    static bool TakeEffect(VehicleController& vehicle, const VehicleEffect& effect);  // whether it has a cause, which is used up

    static bool IsPossible(const VehicleEffect& effect);  // whether its numbers are within reason
    // Whether a player can put it on another's vehicle: the catalogue has it, and they are the friends or enemies that it is for.
    static bool MayCause(int sender, int targetId, const VehicleEffect& effect);

private:
    struct Timed {
        VehicleEffect effect;
        double until = 0;
    };
    static bool TakeCause(VehicleController& vehicle, const VehicleEffect& effect);

    std::optional<VehicleLimits> plain;  // without any effect
    std::vector<Timed> due;              // whose cause was seen, so he may begin them
    std::vector<Timed> active;
};
