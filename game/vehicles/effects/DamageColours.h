#pragma once

#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"

// The colours of a damaged vehicle's fire and smoke, by the share of its armour that is left. The start colours are those at full armour,
// where neither is shown yet, and the final ones those without any armour.
namespace DamageColours {
inline constexpr Colour FIRE_START_COLOR{0, 0, 0, 1}, FIRE_FINAL_COLOR{1, 0.47f, 0, 1};
inline constexpr Colour SMOKE_START_COLOR{0.35f, 0.35f, 0.35f, 1}, SMOKE_FINAL_COLOR{0, 0, 0, 1};

inline float Health(VehicleController& vehicle) {
    return vehicle.data && vehicle.MaxArmor() > 0 ? float(vehicle.Armor()) / float(vehicle.MaxArmor()) : 1;
}
constexpr Colour Fire(float health) {
    return Lerp(FIRE_FINAL_COLOR, FIRE_START_COLOR, health);
}
constexpr Colour Smoke(float health) {
    return Lerp(SMOKE_FINAL_COLOR, SMOKE_START_COLOR, health);
}
}
