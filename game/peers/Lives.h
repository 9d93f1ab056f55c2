#pragma once

#include <cmath>
#include <map>

#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/EventId.h"

class VehicleController;

// Whether another player's vehicle is in play, and what armour it has lost. He tells both himself. But out of play it can't be hit, so a
// life only ends when he tells that it was destroyed, and it can do nothing until he tells that it is back. And who denies a whole armour
// of hits is destroyed here all the same.
class Lives {
public:
    // ---- In play
    static void Made(VehicleController& vehicle);   // on this device; until then all is believed
    static void Begin(VehicleController& vehicle);  // a new life
    static void End(VehicleController& vehicle);
    static bool IsOver(VehicleController& vehicle);
    static bool Follow(VehicleController& vehicle, bool told);  // whether it is shown in play; `told`: what its owner's newest state says
    static bool MayAct(VehicleController& vehicle);  // fire, lay mines, collect bonuses; what it has fired may still hit after its end

    // ---- Its armour
    static void Await(VehicleController& vehicle, double time, EventId id, const TakenHit& hit);  // it hurts then, if this life lasts
    static void TakeDue(VehicleController& vehicle);
    // One of this device's vehicles has hit it.
    static void Hurt(VehicleController& victim, int damage, int attackerId, GunShellInfo::ShellType shellType);
    static void Mend(VehicleController& vehicle, float armor);  // a kit or a bonus was seen that can give it so much
    static void FollowArmor(VehicleController& vehicle);        // when its owner has told it
    static void DestroyDenier(VehicleController& vehicle);
    static void MasterChanged();  // what the last one did with his bots isn't held against the next

private:
    double goneUntil = 0;  // until then its states may be from before its end; 0: it hasn't been destroyed

    std::multimap<double, std::pair<EventId, TakenHit>> due;  // by real time
    int armor = 0;
    double owed = 0;   // armour that he should have lost and hasn't
    double grown = 0;  // armour that he got without a known cause; below 0: what he may still get by a kit or bonus that was seen
    double deniesAllSince = INFINITY;
    double heardAt = 0, wasSilentFor = 0;  // his device, in this life
    int attackerId = 0;                    // whose hit was the last
    GunShellInfo::ShellType shellType{};
};
