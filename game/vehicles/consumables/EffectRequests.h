#pragma once

class VehicleEffect;
struct ConsumableInfo;

double LongestEffect();  // seconds

// Whether it is one of this consumable's, with the catalogue's values.
bool IsListed(const VehicleEffect& effect, const ConsumableInfo& consumable);

// Whether a player can have put this effect on another's vehicle: it is one of a consumable of the catalogue, with the
// catalogue's values, and the two are the friends or enemies that the consumable is for.
bool MayRequestEffect(int sender, int targetId, const VehicleEffect& effect);

// Whether he can have used that consumable again by now. What passes is counted.
bool MayRequestAgain(int sender, int consumableId);

// Whether an effect that another player puts on his own vehicle is of a kind that exists, with numbers that can be counted with.
bool IsPossibleEffect(const VehicleEffect& effect);
