#pragma once

#include "game/battle/course/TankData.h"
#include "game/vehicles/consumables/VehicleEffect.h"

// The highest values that a vehicle of the catalogue can have in a battle: with its best modules, camouflage and decal, and the strongest
// effect on each value. Higher values from other devices are reduced to these. Each field holds its own limit.
struct VehicleLimits : TankData {
    VehicleLimits();  // no limits

    // A model that this device's catalogue lacks counts as the strongest of all.
    static VehicleLimits Of(int vehicleId, bool isBoosted = true);  // not boosted: without any effect or bonus
    void Bound(TankData& data) const;

    // The largest factor by which a bonus may multiply a value, whether it was picked up or bought for the next life. The content check
    // finds stronger ones.
    static float StrongestBonus(VehicleEffect::ParameterType parameter);
};
