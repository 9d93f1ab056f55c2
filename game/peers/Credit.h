#pragma once

#include <deque>
#include <map>

#include "engine/math/Vec.h"
#include "game/foundation/time/Allowance.h"

class VehicleController;
struct AppliedDamage;

// Who has earned another's destruction, its points and what it leaves. The game server bounds what anybody earns by that, so this only
// keeps the order of the battle's table true: nobody gets points for friends who fall over, or for what others have done.
class Credit {
public:
    static void Begin(VehicleController& vehicle);  // a new life, or what is left of it when this player comes
    static void Hurt(VehicleController& victim, VehicleController& attacker, double damage);  // the attacker is this device's
    static void Witness(const AppliedDamage& hit);                                            // the victim's device tells of it

    static int KillerOf(int victimId, int named);  // whom he names, if that one has hit him; or else who has hit him most
    static bool TakeKill(VehicleController& victim, VehicleController& attacker);  // whether it is earned; each only once

    // Each wreck leaves one bonus. The master draws it, but can't choose where it lies, or all would lie before his friends.
    static void Leave(VehicleController& victim, Vec3 place);  // it was destroyed there
    static bool TakeLeavings(int victimId, Vec3 place);        // whether a wreck there has left nothing yet

private:
    struct Wreck {
        Vec3 place;
        float reach = 0;  // its place differs so much between two devices
    };
    static bool TakeDamage(VehicleController& attacker, VehicleController& victim, double damage);

    std::map<int, double> hitBy;        // damage in this life, by attacker
    std::map<int, Allowance> toldToDo;  // damage that others say it has done to them, by who says so
    bool isWhole = false;               // this life was seen from its beginning
    bool isTaken = false;               // the kill is counted: who still fires at a falling helicopter has no share in it
    std::deque<Wreck> wrecks;           // that have left nothing yet, the newest first
};
