#pragma once

#include <climits>
#include <cmath>

#include "game/vehicles/consumables/VehicleEffect.h"

struct TankData;

// The most that a vehicle of the catalogue can bring into a battle: with its best modules, camouflage and decal, and the strongest
// effect on each value. What another player's device says of a vehicle counts up to this.
struct VehicleLimits {
    int maxArmor = INT_MAX, attack = INT_MAX, rocketAttack = INT_MAX;
    float speed = INFINITY, rof = INFINITY, ircmRof = INFINITY;

    // A model that this device's catalogue lacks counts as the strongest of all.
    static VehicleLimits Of(int vehicleId, bool isBoosted = true);  // not boosted: without any effect or bonus
    void Bound(TankData& data) const;

    // By how much a bonus that a vehicle picks up, or that its player buys for the next life, may multiply a value. The content check finds
    // stronger ones.
    static float StrongestBonus(VehicleEffect::ParameterType parameter);
};
