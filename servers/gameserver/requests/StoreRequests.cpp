#include <algorithm>

#include "engine/base/UrlCode.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/requests/Handlers.h"

// Purchases for real money. A store takes the money and gives a receipt; the verifier says which order and product it stands for.

std::optional<Question> AskAboutReceipt(const Form& form, const Settings& settings) {
    if (settings.services.verifier.empty()) return {};
    std::string body = "market=" + UrlEncoded(form.IfGiven("market")) + "&receipt=" + UrlEncoded(form.Text("receipt", /*longest=*/20000));
    return Question{{settings.services.verifier + "/verify/receipt", formContentType, body}};
}

// Some products include a vehicle, with a camouflage and a decal that last as long as if they were rented in the shop. With a pack of gold,
// the vehicle is a gift, made once, and waits in the hangar's shop. One from a kit is selected at once.
static void GiveVehicle(Request& request, const ProductEntry& product) {
    const Catalogue& catalogue = request.catalogue;
    if (!catalogue.vehicles.contains(product.vehicle)) return;
    if (product.type != "Kit" && request.profile.vehicles.contains(product.vehicle)) return;
    OwnedVehicle& vehicle = request.profile.vehicles[product.vehicle];
    if (product.type == "Kit") request.profile.installedVehicle = product.vehicle;
    auto dress = [&](const std::map<int, OutfitEntry>& shop, int id, std::vector<RentedOutfit>& rented, int& installed) {
        if (!shop.contains(id)) return;
        AddOutfit(rented, id, shop.at(id).lifetime, request.now);
        installed = id;
    };
    dress(catalogue.camouflages, product.camouflage, vehicle.camouflages, vehicle.camouflage);
    dress(catalogue.decals, product.decal, vehicle.decals, vehicle.decal);
}

static bool IsDiscountLimitReached(const Request& request, const std::string& productType) {
    const ServiceState& services = request.profile.services;
    int limit = request.catalogue.storeOffersEach;  // 0: there is no limit
    auto taken = services.storeOffersTaken.find(productType);
    bool isOfThisSale = taken != services.storeOffersTaken.end() && request.now < services.storeOffersEnd;
    return limit && isOfThisSale && taken->second >= limit;
}

void AddDiscountLimitsForGame(const Request& request, Json& copy) {
    for (std::string type : {"Gold", "Silver", "Vip"}) copy["Is" + type + "DiscountLimitReached"] = IsDiscountLimitReached(request, type);
}

// Whether the player gets the sale's terms. If so, the purchase counts towards their limit.
static bool TakeStoreOffer(Request& request, const ProductEntry& product) {
    const Catalogue& catalogue = request.catalogue;
    const double ends = catalogue.SaleEnds(request.now) + (catalogue.saleRepeatDays ? 0 : timeToAccept);
    if (!product.givesOnSale || request.now >= ends || IsDiscountLimitReached(request, product.type)) return false;
    ServiceState& services = request.profile.services;
    if (request.now >= services.storeOffersEnd) services.storeOffersTaken.clear();
    services.storeOffersEnd = ends;
    services.storeOffersTaken[product.type]++;
    return true;
}

static void GiveProduct(Request& request, const ProductEntry& product) {
    Profile& profile = request.profile;
    Price money{product.gives.gold, product.gives.amount + product.bonus.amount};  // gold or silver, and how much
    int vipDays = product.vipDays;
    if (TakeStoreOffer(request, product)) {
        if (product.type == "Vip")
            vipDays = product.givesOnSale;
        else
            money.amount = product.givesOnSale;
    }
    profile.Receive(money);
    if (vipDays) profile.AddVip(vipDays * 86400.0, request.now);
    GiveVehicle(request, product);
    if (product.dailyGold) {
        RewardState& rewards = profile.rewards;
        rewards.kitGold = product.dailyGold;
        rewards.kitGoldEndDay = std::max(rewards.kitGoldEndDay, rewards.day) + product.dailyGoldDays;
    }
    if (product.type == "Kit") profile.services.kitsBought.insert(product.id);
    profile.services.adFreeUntil = request.now + request.catalogue.promotions.adFreeDays * 86400.0;
}

Json CreditPurchase(Request& request) {
    // 1. Order and product come from the verifier, never from the game.
    std::string order = request.outside.value("order", "");
    if (order.empty()) throw Refusal("the receipt isn't confirmed");
    auto& products = request.catalogue.products;
    const std::string name = request.outside.value("product", "");
    auto product = std::ranges::find_if(products, [&](const ProductEntry& each) { return each.IsCalled(name); });
    if (product == products.end()) throw Refusal("no such product");

    // 2. A store reports an order until it is confirmed, so the same one comes again, even if another player has logged in on that device
    //    meanwhile. It counts once, and for one player. A repetition isn't an error: otherwise the game would never confirm the order, and
    //    the store would never sell that product again.
    if (request.database.Run("SELECT 1 FROM orders WHERE id = ?", order)) return {};
    request.database.Run("INSERT INTO orders (id, player, product) VALUES (?, ?, ?)", order, request.profile.id, product->id);
    GiveProduct(request, *product);
    return {};
}

// A guest has logged in as the player whose request this is. The player gets what the guest has paid for, as if it were bought now. What
// the guest got for free stays behind, because people would make guests for it. Whatever still leads to the guest's profile is deleted, so
// that two players can't have the purchases. But if another device, a login or an address leads back to that profile, everything stays
// where it is.
void TakePurchasesAlong(Request& request, int guest) {
    Database& database = request.database;
    if (guest == request.profile.id || database.Run("SELECT 1 FROM devices WHERE player = ?", guest)) return;
    const Profile left = LoadProfile(database, guest);
    const bool hasBought = left.services.adFreeUntil > 0;  // every purchase sets it. Without one, there is no need to search all orders
    if (!hasBought || left.IsLinked() || !left.email.empty()) return;

    for (auto order = database.Run("SELECT product FROM orders WHERE player = ?", guest); order; order.Next()) {
        const auto& products = request.catalogue.products;
        const auto product = std::ranges::find(products, order.Text(0), &ProductEntry::id);
        if (product != products.end()) GiveProduct(request, *product);
    }
    database.Run("UPDATE orders SET player = ? WHERE player = ?", request.profile.id, guest);
    database.Run("DELETE FROM sessions WHERE player = ?", guest);
    database.Run("DELETE FROM claims WHERE player = ?", guest);
}

// Kits are offered once, in a player's first days.
Json KitsForGame(const Request& request) {
    const Catalogue& catalogue = request.catalogue;
    const ServiceState& services = request.profile.services;
    Json kits = Json::object();
    for (const ProductEntry& product : catalogue.products) {
        double until = services.firstVisit + product.offerDays * 86400.0;
        bool isOfUse =
            !product.vehicle || (catalogue.vehicles.contains(product.vehicle) && !request.profile.vehicles.contains(product.vehicle));
        if (product.type != "Kit" || until <= request.now || services.kitsBought.contains(product.id) || !isOfUse) continue;

        Json& kit =
            kits[product.id] = {{"needToShow", true}, {"availableFrom", (long long)services.firstVisit}, {"availableTo", (long long)until}};
        if (product.dailyGold) {
            kit["displayedAmount"] = product.gives.amount + product.dailyGold * product.dailyGoldDays;
            kit["dailyReward"] = product.dailyGold;
            kit["duration"] = product.dailyGoldDays;
        }
        if (product.vehicle) kit["content"]["Vehicle"] = product.vehicle;
        if (catalogue.camouflages.contains(product.camouflage)) kit["content"]["Pattern"] = product.camouflage;
        if (catalogue.decals.contains(product.decal)) kit["content"]["Decal"] = product.decal;
    }
    return {{"Newbie", kits}};
}
