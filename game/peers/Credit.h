#pragma once

#include <deque>
#include <map>

#include "engine/math/Vec.h"
#include "game/foundation/time/Allowance.h"

class VehicleController;
struct AppliedDamage;

// Who has earned another's destruction, its points and what it leaves. The game server bounds what anybody earns by that, so this only
// keeps the table's order true: nobody gets points for friends who fall over, or for what others have done.
class Credit {
public:
    static void Begin(VehicleController& vehicle);  // a new life, or what is left of it when this player comes
    static void Hurt(VehicleController& victim, VehicleController& attacker, double damage);  // by this device's own
    static void Witness(const AppliedDamage& hit);                                            // by others', as the victim tells

    static int KillerOf(int victimId, int named);  // whom he names, if that one has hit him; or else who has hit him most
    static bool TakeKill(VehicleController& victim, VehicleController& attacker);  // whether it is earned; each only once

    // One bonus lies at each wreck. The master draws it, and it lies where the vehicle was destroyed, or all would fall into his friends'
    // laps.
    static void Leave(VehicleController& victim, Vec3 place);
    static bool TakeLeavings(int victimId, Vec3 place);

private:
    struct Wreck {
        Vec3 place;
        float reach = 0;  // its place differs so much between two devices
    };
    static bool TakeDamage(VehicleController& attacker, VehicleController& victim, double damage);

    std::map<int, double> hitBy;        // in this life
    std::map<int, Allowance> toldToDo;  // by who tells it
    bool isWhole = false;               // this life was seen from its beginning
    std::deque<Wreck> wrecks;           // that have left nothing yet, the newest first
};
