#pragma once

#include <optional>
#include <vector>

#include "game/peers/VehicleLimits.h"

class VehicleController;

namespace Peers {
// What another player's vehicle can do now, by the catalogue and the effects whose cause was seen. A cause is a consumable that can have
// been reloaded, a bonus that the vehicle has touched, or one that can be bought for the next life.
class Strength {
public:
    static constexpr float longestBonus = 30;  // seconds. BonusItem checks the content against this and VehicleLimits::StrongestBonus

    struct Firepower {
        float attack = 0, rocketAttack = 0, rof = 0;  // damage of a shot and of a missile; shots a minute
    };
    static Firepower MostOf(VehicleController& vehicle);        // now, or when shots still in flight were fired
    static float LeastDamageRatio(VehicleController& vehicle);  // the least that its effects leave of a hit's damage; 1: all of it

    static void Touch(VehicleController& vehicle, const VehicleEffect& effect);  // a cause of this effect was seen, so it may begin now
    static void Begin(VehicleController& vehicle);                               // a new life; Attack or Reload may have been bought
    static VehicleEffect OfNextLife(BonusType bought);                           // what this bonus gives: Attack or Reload
    static bool TakeEffect(VehicleController& vehicle, const VehicleEffect& effect);  // whether it has a cause, which is used up

    static bool IsPossible(const VehicleEffect& effect);  // whether its numbers are within reason
    // Whether the sender can cause this effect on the target: the catalogue has it for friends if they are friends, and
    // otherwise for enemies.
    static bool MayCause(int sender, int targetId, const VehicleEffect& effect);

private:
    struct Timed {
        VehicleEffect effect;
        double until = 0;
    };
    static bool TakeCause(VehicleController& vehicle, const VehicleEffect& effect);

    std::optional<VehicleLimits> plain;  // without any effect
    std::vector<Timed> due;              // their cause was seen, so they may begin
    std::vector<Timed> active;
};
}
