#include <algorithm>

#include "servers/gameserver/requests/Handlers.h"

// Super weapons are rented for some hours, which add up. Everything else comes in pieces.
static void AddConsumable(Request& request, const ConsumableEntry& consumable, int pieces, double hours) {
    OwnedConsumable& owned = request.profile.consumables[consumable.id];
    if (consumable.superWeapon) {
        owned.count = 1;
        owned.deathTime = std::max(owned.deathTime, request.now) + hours * 3600;
    } else {
        owned.count = std::min(owned.count + pieces, 1000000);
    }
}

Json BuyConsumable(Request& request) {
    const ConsumableEntry& consumable = Find(request.catalogue.consumables, request.form.Number("consumableId", 1, 1000000));
    CheckAvailable(request, consumable);
    Pay(request, consumable.price);
    AddConsumable(request, consumable, consumable.count, consumable.lifetime);
    return {};
}

void Give(Request& request, const Reward& reward) {
    Profile& profile = request.profile;
    OwnedVehicle& vehicle = profile.vehicles.at(profile.installedVehicle);
    if (reward.type == "money") profile.Receive(reward.money);
    if (reward.type == "consumable")
        AddConsumable(request, Find(request.catalogue.consumables, reward.id), /*pieces=*/reward.amount, /*hours=*/reward.amount);
    // For outfits and VIP status, `amount` is in hours.
    if (reward.type == "cam") AddOutfit(vehicle.camouflages, reward.id, reward.amount, request.now);
    if (reward.type == "decal") AddOutfit(vehicle.decals, reward.id, reward.amount, request.now);
    if (reward.type == "vip") profile.AddVip(reward.amount * 3600.0, request.now);
}

Json BuyKit(Request& request) {
    const KitEntry& kit = Find(request.catalogue.kits, request.form.Number("kitId", 1, 1000000));
    CheckAvailable(request, kit);
    Pay(request, Discounted(kit.price, kit, request.catalogue, request.now));
    for (auto& reward : kit.rewards) Give(request, reward);
    return {};
}

Json BuyFullFuel(Request& request) {
    double most = request.profile.MaxFuel(request.now);
    if (request.profile.fuel >= most) throw Refusal("the tank is full");
    Pay(request, Price::Gold(GameRules::priceOfRefill));
    request.profile.fuel = most;
    return {};
}
