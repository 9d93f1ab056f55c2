#include "servers/gameserver/catalogue/BestIncome.h"

#include <algorithm>
#include <cmath>

#include "servers/gameserver/Profile.h"
#include "servers/gameserver/catalogue/Catalogue.h"

namespace {
// The factor by which all modules together improve one of the vehicle's parameters.
double Improvement(const Catalogue& catalogue, const VehicleEntry& vehicle, const char* parameter) {
    double gain = 0;
    for (const ModuleEntry& module : catalogue.modules)
        gain += (module.primary == parameter ? module.primaryGain : 0) + (module.secondary == parameter ? module.secondaryGain : 0);
    return vehicle.moduleLevels ? 1 + gain * catalogue.moduleShares[vehicle.moduleLevels - 1] : 1;
}

// What a point of damage earns in fights among players of the same group: directly, and as its share of the pay for the kill and of what
// the destroyed vehicle drops.
VehicleEntry::Income ForDamage(const Catalogue& catalogue, int group) {
    const Earnings& rules = catalogue.rules.earnings;
    double weakest = INFINITY;
    for (auto& [id, vehicle] : catalogue.vehicles)
        if (vehicle.group == group) weakest = std::min(weakest, vehicle.armor);
    VehicleEntry::Income income{rules.silverForDamage + rules.silverForKill / weakest, rules.experienceForDamage};

    for (const Json& divider : catalogue.rules.options.at("BonusesData").at("amountDividers")) {
        if (divider.at("tankGroupDelta") != 0) continue;
        income.silver += 1 / divider.at("silverPlayer").get<double>();
        income.experience += 1 / divider.at("expInstantPlayer").get<double>() + 1 / divider.at("expDropPlayer").get<double>();
    }
    return income;
}

VehicleEntry::Income OfAMinute(const Catalogue& catalogue, const VehicleEntry& vehicle) {
    // Over a whole battle, the best players, who always find somebody to shoot at, deal half of the damage that their guns could. This
    // allows a little more.
    constexpr double shareOfHits = 0.6;
    const double damage = shareOfHits * vehicle.damage * Improvement(catalogue, vehicle, "Damage") * vehicle.rateOfFire *
                          Improvement(catalogue, vehicle, "RoF");
    VehicleEntry::Income income = ForDamage(catalogue, vehicle.group);
    income.silver *= damage;
    income.experience *= damage;

    // Add the pay for the battle itself, per minute.
    const Rules& rules = catalogue.rules;
    const double battle = rules.battleDuration / 60;
    const auto& forPlace = rules.earnings.silverForPlace;
    if (!forPlace.empty()) income.silver += std::ranges::max(forPlace) / battle;
    income.experience += rules.earnings.experienceForBattle / battle;
    return income;
}
}

void AllowForBestIncome(Catalogue& catalogue) {
    for (auto& [id, vehicle] : catalogue.vehicles) vehicle.mostAMinute = OfAMinute(catalogue, vehicle);

    // Players may buy more time, which can make a battle three times as long.
    Earnings& limits = catalogue.rules.earnings;
    limits.longestBattle = std::max(limits.longestBattle, 3 * catalogue.rules.battleDuration / 60);
}

Earnings EarningsOf(const Profile& profile, const Catalogue& catalogue) {
    constexpr double minutesADay = 4 * 60;  // at this best rate; a good player earns as much in six hours
    Earnings limits = catalogue.rules.earnings;
    for (auto& [id, owned] : profile.vehicles) {
        const auto vehicle = catalogue.vehicles.find(id);
        if (vehicle == catalogue.vehicles.end()) continue;
        const VehicleEntry::Income& most = vehicle->second.mostAMinute;
        limits.silverPerMinute = std::max(limits.silverPerMinute, most.silver);
        limits.experiencePerMinute = std::max(limits.experiencePerMinute, most.experience);
        limits.mostADay.silver = std::max(limits.mostADay.silver, Amount(most.silver * minutesADay));
        limits.mostADay.experience = std::max(limits.mostADay.experience, Amount(most.experience * minutesADay));
    }
    return limits;
}
