#pragma once

#include "game/vehicles/base/VehicleController.h"

// What makes another player's vehicle stronger or mends it for a time. He tells it himself, and it counts when this device knows the cause:
// a consumable of the catalogue that he can have reloaded, a bonus that he has touched, or what is bought for the next life.
namespace Boosts {
VehicleEffect OfNextLife(BonusType bought);  // Attack or Reload

// He may begin one such effect now.
void Touched(VehicleController& vehicle, const VehicleEffect& effect);
void CameBack(VehicleController& vehicle);

bool MayBegin(VehicleController& vehicle, const VehicleEffect& effect);  // what passes is counted

// The most that these values can be now, or were when what flies was fired.
VehicleController::Firepower Bound(VehicleController& vehicle, VehicleController::Firepower told);
float LeastDamageRatio(VehicleController& vehicle);  // of what hits it

void Forget();  // in another room the numbers belong to others
}

VehicleLimits LimitsWithoutBoosts(int vehicleId);
