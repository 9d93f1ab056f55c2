#include "game/vehicles/consumables/ItemUses.h"

#include <map>
#include <vector>

#include "game/foundation/events/Refusals.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/vehicles/base/Reach.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/consumables/ATGWMissile.h"
#include "game/vehicles/consumables/GrenadeLauncher.h"
#include "game/vehicles/consumables/MachineGun.h"
#include "game/vehicles/shells/Hits.h"

namespace {
using ShellType = GunShellInfo::ShellType;

struct Use {
    int ownerId = 0;
    Shared<ConsumableInfo> item;
    ShellType shellType{};
    Vec3 place;
    double over = INFINITY;
    std::map<int, int> hits;  // by victim
};
std::vector<Use> uses;

std::optional<ShellType> ShellTypeOf(const ConsumableInfo& item) {
    if (item.templateName == "Landmine") return ShellType::Landmine;
    switch (item.SuperWeaponType()) {
        case SuperWeaponType::ATGW:
            return ATGWMissile::SHELL_TYPE;
        case SuperWeaponType::AGS:
            return GrenadeLauncher::SHELL_TYPE;
        case SuperWeaponType::MachineGun:
            return MachineGun::SHELL_TYPE;
        default:
            return {};
    }
}

int MostHits(const Use& use) {
    if (use.shellType == GrenadeLauncher::SHELL_TYPE) return GrenadeLauncher::MOST_GRENADES;
    return use.shellType == MachineGun::SHELL_TYPE ? 1 + static_cast<int>(use.item->duration / MachineGun::LEAST_SHOT_DELAY) : 1;
}

// Only its owner knows the value exactly, which may have fallen since.
float MostOf(VehicleController& vehicle, VehicleEffect::ParameterType parameter) {
    const auto firepower = vehicle.RecentFirepower();
    return parameter == VehicleEffect::ParameterType::Attack         ? firepower.attack
           : parameter == VehicleEffect::ParameterType::RocketAttack ? firepower.rocketAttack
                                                                     : vehicle.GetParameterForCalc(parameter);
}

int MostDamage(const Use& use, VehicleController& owner, VehicleController& victim) {
    constexpr int rounding = 1;
    auto& measured = use.item->powerContext == DamageCalcContext::Target ? victim : owner;
    const int power = use.item->Power(MostOf(measured, use.item->powerParameter));
    return rounding + (use.shellType == MachineGun::SHELL_TYPE ? Hits::MostDamage(owner, power) : power);
}
}

// Who joins late gets all that still lie there at once.
bool ItemUses::IsReloaded(int ownerId, const ConsumableInfo& item, PeerPace::Matter matter, double share) {
    constexpr double atLeast = 3, tolerance = 4 / 3.0;
    const double atOnce = std::max<double>(atLeast, item.maxInBattle), perSecond = tolerance / std::max(1.f, item.reloadTime);
    return PeerPace::Allows(ownerId, matter, item.id, {atOnce, perSecond}, share);
}

void ItemUses::Note(int ownerId, int consumableId, Vec3 place) {
    constexpr double longestFlight = 30;  // seconds
    const auto item = ConsumableInfo::GetInfo(consumableId);
    const auto shellType = item ? ShellTypeOf(*item) : std::nullopt;
    if (!shellType) return;
    std::erase_if(uses, [](const Use& use) { return Now::realTime > use.over; });
    const double over = *shellType == ShellType::Landmine ? INFINITY : Now::realTime + item->duration + longestFlight;
    uses.push_back({ownerId, item, *shellType, place, over});
}

bool ItemUses::MayHit(VehicleController& owner, VehicleController& victim, ShellType shellType, int damage, int hits) {
    const int victimId = victim.data->playerId;
    for (Use& use : uses) {
        if (use.ownerId != owner.data->playerId || use.shellType != shellType || Now::realTime > use.over) continue;
        if (shellType == ShellType::Landmine && Distance(PlaceOf(victim), use.place) > use.item->radius + ReachOf(victim)) continue;
        if (int& before = use.hits[victimId]; before + hits <= MostHits(use) && damage <= int64_t{hits} * MostDamage(use, owner, victim)) {
            before += hits;
            return true;
        }
    }
    return Refusals::Unless(false, "none of his items in use does {0} damage with {1} hits of {2}", damage, hits, shellType);
}

bool ItemUses::IsItems(ShellType shellType) {
    return shellType == ShellType::Landmine || shellType >= ShellType::Missile_ATGW;
}

void ItemUses::Forget() {
    uses.clear();
}
