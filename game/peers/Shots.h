#pragma once

#include <map>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"
#include "game/foundation/events/EventId.h"
#include "game/foundation/time/Allowance.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
struct ConsumableInfo;
struct Launch;
struct TakenHit;

// What another player's vehicle can have hit: so hard, so often, so far, and from where there was a way for a shot. Mines and super weapons
// hurt only where they were used, each vehicle as often as they can hit it.
class Shots {
public:
    using ShellType = GunShellInfo::ShellType;

    static bool IsPossible(const TakenHit& hit);  // in numbers that any honest hit has
    static double MostDamageASecond(VehicleController& attacker);

    // ---- What passes is used up. Times are the service's, when it was sent
    static bool TakeHit(const TakenHit& hit, double at);
    static bool TakeToldHit(const TakenHit& hit, double at);  // told apart from its shot. Those on others only use up shots
    static bool TakeShot(VehicleController& attacker, ShellType shellType, int shots);  // on nobody
    static bool TakeLaunch(const Launch& launch, double at);  // of a missile or a flare: it warns and blinds whom it flies at
    static void Reload(VehicleController& vehicle);           // all guns at once, as with each new life

    // Sends TankTakesDamage or ShellHit here, for a hit that was taken. What his line brings at once hurts this device's vehicles one after
    // the other, as fast as his gun fires: a whole armour would else be gone in a moment.
    static void Land(EventId id, TakenHit hit);

    // ---- Consumables
    enum class ItemUse { Placed, OnOthers, OnItself };
    static bool TakeItem(int player, const ConsumableInfo& item, ItemUse use, double at);  // whether he can have one left, and loaded
    static void NoteItem(int player, const ConsumableInfo& item, Vec3 place);              // it may hit from now on

private:
    struct Item {
        Shared<ConsumableInfo> info;
        ShellType shellType{};
        Vec3 place;
        double over = INFINITY;
        std::map<int, int> hits;  // by victim
    };
    bool HasBrought(const ConsumableInfo& item) const;
    static bool TakeItemsHit(VehicleController& owner, VehicleController& victim, const TakenHit& hit);
    static bool TakeMissile(VehicleController& owner, VehicleController& victim, const TakenHit& hit);

    std::map<ShellType, double> hurtsAt;  // real time when all that was taken of its hits can have been fired, and have flown
    std::map<ShellType, Allowance> unseen, launches;
    std::multimap<std::pair<ShellType, int>, std::pair<double, Vec3>> missiles;  // by target: when and where they were launched
    std::map<std::pair<ItemUse, int>, Allowance> uses;                           // by consumable
    std::vector<Item> items;
};
