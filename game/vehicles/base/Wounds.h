#pragma once

#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
struct EventInfo_U;

// What others' vehicles have lost. Each player takes it from his own armour and tells the rest; this is what his word is held against.
namespace Wounds {
// ---- Whether he is still there. What this device's own vehicles did to him, he has been told for certain
void Inflict(VehicleController& victim, int damage, int attackerId, GunShellInfo::ShellType shellType);
void MayMend(VehicleController& vehicle, float armor);  // a kit or a bonus, that was seen
int Believe(VehicleController& vehicle, int told);      // of his armour
void Look(VehicleController& vehicle);                  // destroys him here when he has denied more than he has
void LifeBegins(VehicleController& vehicle);
void MasterChanged();  // the last one answers for his bots no more

// ---- Whether another has earned his destruction. Nobody gets points for those who only fall over
void Witness(const EventInfo_U& hit);             // victim, damage, attacker, kind of projectile, where
int KillerOf(int victimId, int named);            // whom he names, if that one has hit him; or else who has hit him most
bool NamesAnother(int victimId, int attackerId);  // of whom Look has destroyed: everybody else counts this one's kill
bool IsEarned(VehicleController& victim, VehicleController& attacker);
bool HasDropped(int victimId);  // each earned destruction leaves one bonus

void Forget();  // in another room the numbers belong to others
}
