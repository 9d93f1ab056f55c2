#include <algorithm>
#include <cmath>

#include "servers/gameserver/requests/Handlers.h"

// The vehicle that the request is about, which must be the player's.
static OwnedVehicle& NamedVehicle(Request& request) {
    auto found = request.profile.vehicles.find(int(request.form.Number("tankId", 1, 1000000)));
    if (found == request.profile.vehicles.end()) throw Refusal("the player doesn't own the vehicle");
    return found->second;
}

Json BuyVehicle(Request& request) {
    const VehicleEntry& entry = Find(request.catalogue.vehicles, request.form.Number("tankId", 1, 1000000));
    if (request.profile.vehicles.contains(entry.id)) throw Refusal("the player owns the vehicle already");
    // This vehicle, whose owner can have more fuel, is never sold by itself.
    if (entry.id == GameRules::vehicleWithMostFuel) throw Refusal("the vehicle comes with a pack of gold alone");
    ShopEntry terms = entry;
    if (terms.vip) terms.level = 1;  // the shop offers a vehicle for VIP players at any level
    CheckAvailable(request, terms);
    Pay(request, Discounted(entry.price, entry, request.catalogue, request.now));
    request.profile.vehicles[entry.id] = {};
    request.profile.installedVehicle = entry.id;  // a player who buys a vehicle wants to drive it
    return {};
}

Json InstallVehicle(Request& request) {
    NamedVehicle(request);  // refuses a vehicle that isn't the player's
    request.profile.installedVehicle = int(request.form.Number("tankId", 1, 1000000));
    return {};
}

// The module doesn't improve the vehicle at once: it is delivered, which takes longer for higher levels.
Json BuyModule(Request& request) {
    const Catalogue& catalogue = request.catalogue;
    const VehicleEntry& entry = Find(catalogue.vehicles, request.form.Number("tankId", 1, 1000000));
    OwnedVehicle& vehicle = NamedVehicle(request);

    auto name = std::ranges::find(moduleNames, request.form.Text("module", 20));
    if (name == moduleNames.end()) throw Refusal("no such module");
    int module = int(name - moduleNames.begin()), level = vehicle.moduleLevels[module];
    if (vehicle.awaitedModule != noModule) throw Refusal("another module is on its way");
    if (level >= entry.moduleLevels) throw Refusal("the module can't be improved further");

    // The game computes prices in single precision, too, and both must get the same.
    Pay(request, Price::Silver(int(float(catalogue.modulePrices[level]) * float(catalogue.modules[module].priceRatio))));
    vehicle.awaitedModule = module;
    vehicle.moduleReadyTime = request.now + catalogue.deliveryMinutes[level] * 60;
    return {};
}

// The price in gold for the rest of a delivery. The first tier that is long enough sets the price of a minute. The game shows and rounds it
// in the same way.
static int DeliveryPrice(const Catalogue& catalogue, double minutes) {
    auto& tiers = catalogue.deliveryMinutes;
    size_t tier = 0;
    while (tier + 1 < tiers.size() && tiers[tier] < minutes) tier++;
    double price = catalogue.deliveryGold[tier] / tiers[tier] * minutes;
    return tier + 1 < tiers.size() ? std::max(1, int(std::ceil(price))) : int(std::nearbyint(price));
}

Json DeliverModule(Request& request) {
    OwnedVehicle& vehicle = NamedVehicle(request);
    // A module that arrived while the request was under way costs nothing more, because the player already has it.
    if (vehicle.awaitedModule == noModule) return {};
    // Where shorter deliveries cost more a minute, the price of some seconds ago may be lower.
    const auto priceAt = [&](double time) { return DeliveryPrice(request.catalogue, (vehicle.moduleReadyTime - time) / 60); };
    Pay(request, Price::Gold(std::min(priceAt(request.now), priceAt(request.now - clockLag))));
    vehicle.ReceiveModule();
    return {};
}

// Camouflages and decals are rented in the same way: for one vehicle, for some hours, at the price of the vehicle's group. Rented ones are
// put on at once.
static void Rent(Request& request, const char* idField, const std::map<int, OutfitEntry>& shop,
                 std::vector<RentedOutfit> OwnedVehicle::* rented, int OwnedVehicle::* installed) {
    const VehicleEntry& vehicleEntry = Find(request.catalogue.vehicles, request.form.Number("tankId", 1, 1000000));
    OwnedVehicle& vehicle = NamedVehicle(request);
    const OutfitEntry& outfit = Find(shop, request.form.Number(idField, 1, 1000000));
    if (std::ranges::count(vehicle.*rented, outfit.id, &RentedOutfit::id)) throw Refusal("rented already");
    CheckAvailable(request, outfit);

    Pay(request, Discounted(outfit.prices[vehicleEntry.group - 1], outfit, request.catalogue, request.now));
    (vehicle.*rented).push_back({outfit.id, outfit.lifetime, request.now + outfit.lifetime * 3600});
    vehicle.*installed = outfit.id;
}

static void Install(Request& request, const char* idField, std::vector<RentedOutfit> OwnedVehicle::* rented,
                    int OwnedVehicle::* installed) {
    OwnedVehicle& vehicle = NamedVehicle(request);
    int id = int(request.form.Number(idField, 1, 1000000));
    if (!std::ranges::count(vehicle.*rented, id, &RentedOutfit::id)) throw Refusal("not rented");
    vehicle.*installed = id;
}

Json BuyCamouflage(Request& request) {
    Rent(request, "camouflageId", request.catalogue.camouflages, &OwnedVehicle::camouflages, &OwnedVehicle::camouflage);
    return {};
}

Json InstallCamouflage(Request& request) {
    Install(request, "camouflageId", &OwnedVehicle::camouflages, &OwnedVehicle::camouflage);
    return {};
}

Json BuyDecal(Request& request) {
    Rent(request, "decalId", request.catalogue.decals, &OwnedVehicle::decals, &OwnedVehicle::decal);
    return {};
}

Json InstallDecal(Request& request) {
    Install(request, "decalId", &OwnedVehicle::decals, &OwnedVehicle::decal);
    return {};
}
