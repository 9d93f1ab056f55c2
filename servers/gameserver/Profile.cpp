#include "servers/gameserver/Profile.h"

#include <algorithm>

#include "rules/GameRules.h"
#include "servers/gameserver/catalogue/Catalogue.h"

void AddOutfit(std::vector<RentedOutfit>& rented, int id, double hours, double now) {
    auto found = std::ranges::find(rented, id, &RentedOutfit::id);
    if (found == rented.end())
        rented.push_back({id, hours, now + hours * 3600});
    else
        found->deathTime += hours * 3600;
}

void OwnedVehicle::ReceiveModule() {
    moduleLevels.at(awaitedModule)++;
    awaitedModule = noModule;
    moduleReadyTime = 0;
}

Language Profile::LanguageOr(Language otherwise) const {
    const auto found = std::ranges::find(languages, clientSettings.value("LanguageIndex", 0), &Language::index);
    return found == languages.end() ? otherwise : *found;
}

Json Profile::Totals() const {
    return ParseJson(clientSettings.value("OverallBattleStatisticsJson", "{}"));
}

int LevelOf(Amount experience) {
    return std::clamp(GameRules::LevelForExperience(double(experience)), 1, GameRules::highestLevel);
}

int Profile::MaxFuel(double now) const {
    return IsVip(now) || vehicles.contains(GameRules::vehicleWithMostFuel) ? GameRules::mostFuelCans : GameRules::fuelCans;
}

void Profile::Receive(const Price& money) {
    Amount& balance = money.gold ? gold : silver;
    balance = std::min(balance + money.amount, mostOwned);
}

void Profile::CatchUp(double now, const Catalogue& catalogue) {
    // 1. Fuel.
    double away = std::max(0.0, now - lastVisit);
    fuel = std::clamp(fuel + away / catalogue.rules.refuellingTime, 0.0, double(MaxFuel(now)));
    lastVisit = now;

    // 2. Vehicles: modules that have arrived, and outfits that have expired.
    auto ended = [&](const RentedOutfit& outfit) { return outfit.deathTime <= now; };
    for (auto& [id, vehicle] : vehicles) {
        if (vehicle.awaitedModule != noModule && vehicle.moduleReadyTime <= now) vehicle.ReceiveModule();
        std::erase_if(vehicle.camouflages, ended);
        std::erase_if(vehicle.decals, ended);
        auto rented = [](const std::vector<RentedOutfit>& outfits, int id) {
            return std::ranges::any_of(outfits, [&](const RentedOutfit& outfit) { return outfit.id == id; });
        };
        if (!rented(vehicle.camouflages, vehicle.camouflage)) vehicle.camouflage = 0;
        if (!rented(vehicle.decals, vehicle.decal)) vehicle.decal = 0;
    }

    // 3. A vehicle that was removed from the catalogue can't be driven any more.
    if (!catalogue.vehicles.contains(installedVehicle)) {
        installedVehicle = catalogue.FirstVehicle()->id;
        vehicles.try_emplace(installedVehicle);
    }

    // 4. Super weapons are rented, too. Other consumables never expire.
    std::erase_if(consumables,
                  [&](const auto& owned) { return owned.second.count <= 0 || (owned.second.deathTime && owned.second.deathTime <= now); });
}
