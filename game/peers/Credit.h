#pragma once

#include <deque>
#include <map>

#include "engine/math/Vec.h"
#include "game/foundation/time/Allowance.h"

class VehicleController;
struct AppliedDamage;

namespace Peers {
// Decides who has earned the destruction of a vehicle, its points and what it leaves. The game server limits what players earn by that, so
// this only keeps the battle's ranking true: nobody gets points for friends who overturn, or for the work of others.
class Credit {
public:
    static void Begin(VehicleController& vehicle);  // a new life, or the rest of one that began before this player joined
    static void Hurt(VehicleController& victim, VehicleController& attacker, double damage);  // the attacker runs on this device
    static void Witness(const AppliedDamage& hit);                                            // reported by the victim's device

    static int KillerOf(int victimId, int named);  // the player named by the victim, if they have hit it; otherwise whoever has hit it most
    // Whether the attacker has earned the kill. The damage that was seen is used up by this, so it can't earn a second one.
    static bool TakeKill(VehicleController& victim, VehicleController& attacker);

    // Each wreck leaves one bonus, its leavings. The master draws it, but can't choose its place, or all bonuses would lie in front of the
    // master's friends.
    static void Leave(VehicleController& victim, Vec3 place);  // it was destroyed there
    static bool TakeLeavings(int victimId, Vec3 place);        // whether a wreck there hadn't left its bonus yet; now it has

private:
    struct Wreck {
        Vec3 place;
        float reach = 0;  // how far its place can differ between two devices
    };
    static bool TakeDamage(VehicleController& attacker, VehicleController& victim, double damage);

    std::map<int, double> hitBy;        // damage in this life, by attacker
    std::map<int, Allowance> reported;  // limits the damage by this vehicle that each other player may report
    bool isWhole = false;               // this life was seen from its beginning
    bool isTaken = false;               // the kill is counted: later hits on a falling helicopter have no share in it
    std::deque<Wreck> wrecks;           // that haven't left their bonus yet, newest first
};
}
