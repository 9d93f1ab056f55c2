#pragma once

#include <string>

#include "engine/math/Vec.h"

class VehicleController;

// Where vehicles were destroyed lately, and what each can have left: one bonus, there, of no more than it was worth. The master draws it;
// this is what the others hold his word against, or all would fall into his friends' laps.
namespace Leavings {
void Note(VehicleController& victim, Vec3 place, int mostSilver, int mostExperience);
bool Take(int victimId, const std::string& kind, Vec3 place, int amount);  // whether that is it; nothing else is then
void Forget();
}
