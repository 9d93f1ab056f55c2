#pragma once

class VehicleController;

// Whether a vehicle can have hit another from where it was. No shot meets the back of a surface: who sinks into the ground, a rock or a
// house would fire out of it, and nobody could fire in. So this looks from the victim, at where both have been lately.
namespace LineOfFire {
void Note(VehicleController& vehicle);                                               // each frame while it is in play
bool WasOpen(VehicleController& attacker, VehicleController& victim, double since);  // Now::realTime
void Forget();                                                                       // in another room the numbers belong to others
}
