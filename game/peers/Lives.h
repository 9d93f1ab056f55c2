#pragma once

#include <cmath>
#include <map>

#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/EventOf.h"

class VehicleController;

namespace Peers {
// Whether another player's vehicle is in play, and how much armour it has lost. Its owner reports both. A vehicle out of play can't be hit,
// so a life only ends when the owner reports its destruction, and then it can do nothing until the owner reports its return. If the owner
// goes on denying hits that add up to a whole armour, the vehicle is destroyed here all the same.
class Lives {
public:
    // ---- In play
    static void Made(VehicleController& vehicle);               // created on this device; until then everything is believed
    static void Begin(VehicleController& vehicle);              // a new life
    static void End(VehicleController& vehicle);                // it was destroyed, or its player has left
    static bool IsOver(VehicleController& vehicle);             // ended, and no new life has begun
    static bool Follow(VehicleController& vehicle, bool told);  // whether to show it in play; `told` is what its owner's newest state says
    static bool MayAct(VehicleController& vehicle);  // fire, lay mines, collect bonuses; shots in flight may still hit after its end

    // ---- Its armour
    // It hurts at `time`, if this life lasts.
    static void Await(VehicleController& vehicle, double time, EventOf<TakenHit> id, const TakenHit& hit);
    static void TakeDue(VehicleController& vehicle);  // each frame: awaited hits whose time has come now hurt
    // One of this device's vehicles has hit it.
    static void Hurt(VehicleController& victim, int damage, int attackerId, GunShellInfo::ShellType shellType);
    static void Mend(VehicleController& vehicle, float armor);  // a kit or a bonus was seen that can restore this much
    static void FollowArmor(VehicleController& vehicle);        // when its owner has published it
    static void DestroyDenier(VehicleController& vehicle);
    static void MasterChanged();  // the next master isn't blamed for what the last one did with the bots

private:
    double goneUntil = 0;  // until then, its states may be from before its end; 0 if it hasn't been destroyed

    std::multimap<double, std::pair<EventOf<TakenHit>, TakenHit>> due;  // by real time
    int armor = 0;
    double owed = 0;   // armour that it should have lost, but hasn't
    double grown = 0;  // armour that it got without a known cause; below 0: what a kit or bonus that was seen may still give
    double deniesAllSince = INFINITY;
    double heardAt = 0;       // when the owner's device last sent a state
    double wasSilentFor = 0;  // seconds in this life in which it sent none
    int attackerId = 0;       // whose hit was the last
    GunShellInfo::ShellType shellType{};
};
}
