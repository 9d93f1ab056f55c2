#pragma once

#include <cmath>
#include <map>

#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/EventId.h"

class VehicleController;

// Whether another player's vehicle is in play, and what it has lost. He tells both himself. But who is out of play can't be hit, so a life
// ends only with the news of its death, and he does nothing until he tells that he is back; that comes before whatever he does then. And
// who denies a whole armour of hits is destroyed here all the same.
class Lives {
public:
    // ---- In play
    static void Made(VehicleController& vehicle);   // until then all is believed
    static void Begin(VehicleController& vehicle);  // a new life; its next state shows that
    static void End(VehicleController& vehicle);
    static bool IsOver(VehicleController& vehicle);
    static bool Follow(VehicleController& vehicle, bool told);  // whether to show it, when its owner's newest state says that
    static bool MayAct(VehicleController& vehicle);  // fire, lay mines, collect bonuses; what it has fired may still hit after its end

    // ---- Its armour
    static void Await(VehicleController& vehicle, double time, EventId id, const TakenHit& hit);  // it hurts then, if this life lasts
    static void TakeDue(VehicleController& vehicle);
    static void Hurt(VehicleController& victim, int damage, int attackerId, GunShellInfo::ShellType shellType);  // by this device's own
    static void Mend(VehicleController& vehicle, float armor);  // a kit or a bonus, that was seen
    static void FollowArmor(VehicleController& vehicle);        // when its owner has told it
    static void DestroyDenier(VehicleController& vehicle);
    static void MasterChanged();  // the last one answers for his bots no more, nor the next for how many those were

private:
    double goneUntil = 0;  // unless it comes back to life; none: it hasn't been destroyed

    std::multimap<double, std::pair<EventId, TakenHit>> due;  // by real time
    int armor = 0;
    double owed = 0;   // what he should have lost and hasn't
    double grown = 0;  // what he has more without a cause; below 0 what he may still be mended by
    double deniesAllSince = INFINITY;
    double heardAt = 0, wasSilentFor = 0;  // his device, in this life
    int attackerId = 0;                    // whose hit was the last
    GunShellInfo::ShellType shellType{};
};
