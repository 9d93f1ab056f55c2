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
struct TakenHit;

// What another player's vehicle can have hit: so hard, so often, so far, and from where there was a way for a shot. Mines and super weapons
// hurt only where they were used, each vehicle as often as they can hit it.
class Shots {
public:
    using ShellType = GunShellInfo::ShellType;

    static bool IsPossible(const TakenHit& hit);  // in numbers that any honest hit has
    static double MostDamageASecond(VehicleController& attacker);

    // ---- What passes is used up
    static bool TakeFire(VehicleController& attacker);  // whether its gun can have fired again, whatever it hits
    static bool TakeHit(const TakenHit& hit);
    // The same for a hit that a call of its own tells, as when the shell had to fly there. One on somebody else's vehicle is only counted:
    // his device judges it.
    static bool TakeToldHit(const TakenHit& hit);

    // Sends TankTakesDamage or ShellHit here, for a hit that was taken. What his line brings at once hurts this device's vehicles one after
    // the other, as fast as his gun does so much damage: a whole armour would else be gone in a moment.
    static void Land(EventId id, const TakenHit& hit);

    // ---- Consumables
    // What his device has told: that it makes an object, asks for an effect on another's vehicle, or begins one on his own.
    enum class ItemUse { Object, EffectForOther, EffectOnOwn };
    static bool TakeItem(int player, const ConsumableInfo& item, ItemUse use);  // whether he can have one left, and loaded
    static void NoteItem(int player, const ConsumableInfo& item, Vec3 place);   // it may hit from now on

private:
    struct Item {
        Shared<ConsumableInfo> info;
        ShellType shellType{};
        Vec3 place;
        double over = INFINITY;   // real time from which it hits nobody
        std::map<int, int> hits;  // by victim
    };
    bool HasBrought(const ConsumableInfo& item) const;
    static bool TakeItemsHit(VehicleController& owner, VehicleController& victim, const TakenHit& hit);
    static bool TakeShot(VehicleController& attacker, ShellType shellType, int damage);

    Allowance fired;
    std::map<ShellType, double> hurtsAt;                // real time by which its gun can have done all the damage that was taken
    std::map<ShellType, Allowance> unseen;              // damage by hits for which no line of fire was seen
    std::map<std::pair<ItemUse, int>, Allowance> uses;  // by consumable
    std::vector<Item> items;
};
