#pragma once

#include <map>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Shared.h"
#include "game/foundation/events/EventOf.h"
#include "game/foundation/time/Allowance.h"
#include "game/vehicles/weapons/GunShellInfo.h"

class VehicleController;
struct ConsumableInfo;
struct TakenHit;

namespace Peers {
// What another player's vehicle can have hit: how hard, how often, how far away, and whether there was a line of fire. Mines and super
// weapons only hurt where they were used, and each vehicle only as often as they can hit it.
class Shots {
public:
    using ShellType = GunShellInfo::ShellType;

    static bool IsPossible(const TakenHit& hit);  // whether its numbers are those of an honest hit
    static double MostDamageASecond(VehicleController& attacker);

    // ---- What is accepted is used up
    static bool TakeFire(VehicleController& attacker);  // whether its gun can have fired again, whatever it hits
    static bool TakeHit(const TakenHit& hit);           // whether the attacker can have hit like this
    // The same for a hit that comes in a call of its own, for example because the shell had to fly there. A hit on another player's vehicle
    // is only counted here: that player's device judges it.
    static bool TakeToldHit(const TakenHit& hit);

    // Sends TankTakesDamage or ShellHit on this device, for an accepted hit. Hits that a connection delivers all at once hurt this device's
    // vehicles one after another, as fast as the gun can do that damage. Otherwise a whole armour would be gone in a moment.
    static void Land(EventOf<TakenHit> id, const TakenHit& hit);

    // ---- Consumables
    // What the user's device has reported: that it creates an object, requests an effect on another player's vehicle, or
    // begins one on its own.
    enum class ItemUse { Object, EffectForOther, EffectOnOwn };
    static bool TakeItem(int player, const ConsumableInfo& item, ItemUse use);  // whether the player can have one left, and loaded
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
    std::map<ShellType, double> hurtsAt;                // real time by which its gun can have done all the damage that was accepted
    std::map<ShellType, Allowance> unseen;              // damage by hits for which no line of fire was seen
    std::map<std::pair<ItemUse, int>, Allowance> uses;  // by consumable
    std::vector<Item> items;
};
}
