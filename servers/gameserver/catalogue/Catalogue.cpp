#include "servers/gameserver/catalogue/Catalogue.h"

#include <algorithm>
#include <cmath>
#include <regex>

#include "rules/CatalogueTypes.h"
#include "rules/GameRules.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Profile.h"
#include "servers/gameserver/catalogue/BestIncome.h"
#include "servers/gameserver/catalogue/Rules.h"

static const char *const released = "released", *const comingSoon = "comingSoon";

// Reads the keys that everything in the shops has.
static void ReadShopEntry(const Section& section, size_t place, ShopEntry& entry) {
    entry.id = section.Int("id", 1, 1000000);
    entry.position = int(place) + 1;
    entry.level = section.Int("level", 1, 50, 1);
    entry.hidden = section.Flag("hidden", false);
    entry.vip = section.Flag("vip", false);
}

// Reads the list `name` of the file `name`.json. An entry that isn't released is left out, because its model or picture doesn't exist yet.
// If the shop has a list `announced`, entries that are coming soon go there.
template <class Entry>
static std::map<int, Entry> ReadShop(const Section& file, const char* name, Entry (*read)(const Section&),
                                     std::map<int, Entry>* announced = nullptr) {
    std::map<int, Entry> shop;
    auto list = file.List(name);
    for (size_t i = 0; i < list.size(); i++) {
        Entry entry = read(list[i]);
        ReadShopEntry(list[i], i, entry);
        bool isReleased = list[i].Flag(released, true), isAnnounced = announced && list[i].Flag(comingSoon, false);
        list[i].NothingElse();
        if (!isReleased && !isAnnounced) continue;
        if (shop.contains(entry.id) || !(isAnnounced ? *announced : shop).emplace(entry.id, entry).second)
            list[i].Fail("id", "stands twice in this list");
    }
    file.NothingElse();
    return shop;
}

static VehicleEntry ReadVehicle(const Section& section) {
    VehicleEntry vehicle;
    vehicle.name = section.Text("name");
    vehicle.type = section.OneOf("type", {"light", "medium", "heavy", "killer"});
    vehicle.group = section.Int("group", 1, 20);
    vehicle.price = section.PriceOf("price");
    vehicle.armor = section.Number("armor", 1, 1e6);
    vehicle.damage = section.Number("damage", 1, 1e6);
    vehicle.rocketDamage = section.Number("rocketDamage", 0, 1e6);
    vehicle.speed = section.Number("speed", 1, 1000);
    vehicle.rateOfFire = section.Number("rateOfFire", 0.1, 1000);
    vehicle.flaresAMinute = section.Number("flaresAMinute", 0, 60, 0);
    vehicle.moduleLevels = section.Int("moduleLevels", 0, 50);
    vehicle.ignoringCritHits = section.Flag("ignoringCritHits", false);
    return vehicle;
}

static OutfitEntry ReadOutfit(const Section& section) {
    OutfitEntry outfit;
    outfit.lifetime = section.Number("hours", 1, 1e5);
    outfit.prices = section.Prices("prices");
    outfit.armorGain = section.Number("armorGain", -1, 1, 0);
    outfit.damageGain = section.Number("damageGain", -1, 1, 0);
    outfit.rocketDamageGain = section.Number("rocketDamageGain", -1, 1, outfit.damageGain);
    outfit.speedGain = section.Number("speedGain", -1, 1, 0);
    outfit.rateOfFireGain = section.Number("rateOfFireGain", -1, 1, 0);
    return outfit;
}

static ConsumableEntry ReadConsumable(const Section& section) {
    ConsumableEntry consumable;
    consumable.price = section.PriceOf("price");
    consumable.count = section.Int("count", 1, 1000, 1);
    consumable.superWeapon = section.Flag("superWeapon", false);
    consumable.lifetime = section.Number("hours", 0, 1e5, 0);
    if (consumable.superWeapon != (consumable.lifetime > 0)) section.Fail("hours", "belongs to super weapons, and to them alone");
    consumable.mostInBattle = section.Int("mostInBattle", 1, 1000);

    // The rest is for the battle. It is checked here, and sent on under the game's own keys.
    Json& battle = consumable.battle;
    battle["name"] = section.Text("name");
    battle["icon"] = section.Text("icon");
    battle["target"] = section.OneOf<ConsumableTargetType>("target");
    battle["firstDelay"] = section.Number("firstDelay", 0, 600);
    battle["reloadTime"] = section.Number("reloadTime", 0, 600);
    battle["duration"] = section.Number("duration", 0, 600);
    battle["effects"] = Json::array();
    if (section.Has("effects")) {
        for (auto& effect : section.List("effects")) {
            Json sent;
            sent["parameter"] = effect.OneOf("parameter", /*except=*/{ParameterType::None});
            sent["modifier"] = effect.OneOf<ModifierType>("modifier");
            sent["value"] = effect.Number("value", -1e6, 1e6);
            effect.NothingElse();
            battle["effects"].push_back(sent);
        }
    }
    battle["item"] = {{"enabled", false}};
    if (section.Has("item")) {
        Section item = section.Part("item");
        battle["prefabName"] = item.Text("template");
        battle["item"] = {{"enabled", true},
                          {"radius", item.Number("radius", 0, 1000, 0)},
                          {"range", item.Number("range", 0, 1000, 0)},
                          {"activationTime", item.Number("activationTime", 0, 600, 0)},
                          {"activationRadius", item.Number("activationRadius", 0, 1000, 0)},
                          {"value", item.Number("value", 0, 1e6, 0)}};
        if (item.Has("value")) {  // an item that only shows something has no power
            Json& power = battle["item"];
            using enum PowerParameterType;
            power["context"] = item.OneOf<DamageCalcContext>("context");
            power["parameter"] = item.OneOf("parameter", /*except=*/{Count, Magazine, ReloadTime});
            power["modifier"] = item.OneOf<ModifierType>("modifier");
        }
        item.NothingElse();
    }
    return consumable;
}

static KitEntry ReadKit(const Section& section) {
    KitEntry kit;
    kit.price = section.PriceOf("price");
    kit.icon = section.Text("icon");
    kit.textKey = section.Text("textKey");
    for (auto& reward : section.List("rewards")) kit.rewards.push_back(Reward::Read(reward));
    return kit;
}

static void ReadKitProduct(const Section& section, ProductEntry& product) {
    product.offerDays = section.Int("offerDays", 1, 10000);
    product.vipDays = section.Int("days", 1, 10000, 0);
    product.gives = Price::Gold(section.Int("gold", 0, 1000000, 0));
    product.dailyGold = section.Int("dailyGold", 1, 10000, 0);
    if (product.dailyGold) product.dailyGoldDays = section.Int("dailyGoldDays", 1, 10000);
}

// All editions have the same products, but different vehicles. If a product names several, the first one that this edition has counts.
static int ReadProductsVehicle(const Section& section, const Catalogue& catalogue) {
    if (!section.Has("vehicles")) return section.Int("vehicle", 1, 1000000, 0);
    const auto ids = section.Numbers("vehicles", 1, 1000000);
    const auto id = std::ranges::find_if(ids, [&](double each) { return catalogue.vehicles.contains(int(each)); });
    if (id == ids.end()) section.Fail("vehicles", "has none that is released");
    return int(*id);
}

bool ProductEntry::IsCalled(const std::string& name) const {
    return name == id || std::ranges::any_of(aliases, [&](auto& alias) { return alias.second == name; });
}

static void ReadAliases(const Section& section, ProductEntry& product) {
    if (!section.Has("aliases")) return;
    const Section aliases = section.Part("aliases");
    for (auto* market : {"google", "amazon", "appstore", "appstore_mac", "winstore"})
        if (aliases.Has(market)) product.aliases[market] = aliases.Text(market);
    aliases.NothingElse();
}

static std::vector<ProductEntry> ReadProducts(const Section& file, const Catalogue& catalogue) {
    std::vector<ProductEntry> products;
    for (auto& section : file.List("products")) {
        ProductEntry product;
        product.id = section.Text("id");
        product.type = section.OneOf<ProductType>("type");
        if (product.type == "Kit") {
            ReadKitProduct(section, product);
        } else if (product.type == "Vip") {
            product.vipDays = section.Int("days", 1, 10000);
        } else {
            product.gives = section.PriceOf("gives");
            product.bonus = section.Has("bonus") ? section.PriceOf("bonus") : Price{product.gives.gold, 0};
            if (product.gives.gold != (product.type == "Gold")) section.Fail("gives", "is in another currency than the type");
            if (product.bonus.gold != product.gives.gold) section.Fail("bonus", "is in another currency than the type");
        }
        product.vehicle = ReadProductsVehicle(section, catalogue);
        product.camouflage = section.Int("camouflage", 1, 1000000, 0);
        product.decal = section.Int("decal", 1, 1000000, 0);
        product.picture = section.Text("picture", "");
        product.cost = section.Number("cost", 0, 1e6);
        product.currency = section.Text("currency");
        ReadAliases(section, product);
        section.NothingElse();
        for (auto& other : products) {
            if (other.IsCalled(product.id)) section.Fail("id", "stands twice in this list");
            for (auto& [market, alias] : product.aliases)
                if (other.IsCalled(alias)) section.Fail("aliases", "has the name of another product");  // a receipt could mean either
        }
        products.push_back(product);
    }
    file.NothingElse();
    return products;
}

static void ReadModules(const Section& file, Catalogue& catalogue) {
    const auto unused = {VehicleParameter::None, VehicleParameter::Count};
    for (size_t i = 0; i < moduleNames.size(); i++) {
        Section section = file.Part(moduleNames[i]);
        ModuleEntry& module = catalogue.modules[i];
        module.primary = section.OneOf("primary", unused);
        module.primaryGain = section.Number("primaryGain", 0, 10);
        module.secondary = section.Has("secondary") ? section.OneOf("secondary", unused) : "None";
        module.secondaryGain = section.Number("secondaryGain", 0, 10, 0);
        module.priceRatio = section.Number("priceRatio", 0.01, 100, 1);
        section.NothingElse();
    }
    catalogue.moduleShares = file.Numbers("shares", 0, 1);
    catalogue.modulePrices = file.Numbers("prices", 1, 1e8);
    catalogue.deliveryMinutes = file.Numbers("deliveryMinutes", 0.1, 1e5);
    catalogue.deliveryGold = file.Numbers("deliveryGold", 1, 1e5);

    // Every level needs its number in each list.
    size_t levels = 0;
    for (auto* shop : {&catalogue.vehicles, &catalogue.announced.vehicles})
        for (auto& [id, vehicle] : *shop) levels = std::max(levels, size_t(vehicle.moduleLevels));
    for (auto& [key, list] : {std::pair("shares", &catalogue.moduleShares),
                              {"prices", &catalogue.modulePrices},
                              {"deliveryMinutes", &catalogue.deliveryMinutes},
                              {"deliveryGold", &catalogue.deliveryGold}})
        if (list->size() < levels || list->empty())
            file.Fail(key, "must have a number for each of the " + std::to_string(levels) + " levels");
    file.NothingElse();
}

static void ReadStoreOffer(const Section& section, Catalogue& catalogue) {
    auto product = std::ranges::find(catalogue.products, section.Text("id"), &ProductEntry::id);
    const int gives = section.Int("gives", 1, 100000000);
    section.NothingElse();
    if (product == catalogue.products.end() || product->type == "Kit")
        return catalogue.doubts.push_back(section.Tell("id", "is no pack of money or of VIP days, so it isn't on sale"));
    int usual = product->type == "Vip" ? product->vipDays : product->gives.amount + product->bonus.amount;
    if (gives <= usual) return catalogue.doubts.push_back(section.Tell("gives", "is no more than usual, so it isn't on sale"));
    product->givesOnSale = gives;
}

// "isHalloween 10-25 to 11-01", or only the name.
static Holiday ReadHoliday(const Section& file, const std::string& text) {
    static const std::regex form(R"((\w+)(?: (\d\d)-(\d\d) to (\d\d)-(\d\d))?)");
    std::smatch parts;
    const auto date = [&](int month, int day) { return std::chrono::month(std::stoi(parts[month])) / std::stoi(parts[day]); };
    Holiday holiday;
    if (std::regex_match(text, parts, form)) {
        holiday.name = parts[1];
        if (parts[2].matched) holiday.first = date(2, 3), holiday.last = date(4, 5);
    }
    if (holiday.name.empty() || !holiday.first.ok() || !holiday.last.ok())
        file.Fail("holidays", "must be like \"isHalloween 10-25 to 11-01\", with month and day: \"" + text + '"');
    return holiday;
}

bool Holiday::IsOn(double now) const {
    const auto today = DateOf(now);
    return first <= last ? first <= today && today <= last : first <= today || today <= last;  // the latter goes on over New Year
}

// Sales: discounts in the shops, and more for the money in the store, all until the same moment.
static void ReadSales(const Section& file, Catalogue& catalogue) {
    catalogue.firstSaleEnds = file.Number("ends", 0, 1e11);
    catalogue.saleRepeatDays = file.Int("repeatDays", 0, 1000, 0);
    catalogue.storeOffersEach = file.Int("productsEach", 0, 1000, 0);
    if (file.Has("holidays"))
        for (auto& text : file.Texts("holidays")) catalogue.holidays.push_back(ReadHoliday(file, text));
    if (file.Has("products"))
        for (auto& section : file.List("products")) ReadStoreOffer(section, catalogue);
    auto read = [&](const char* key, auto& shop) {
        for (auto& section : file.List(key)) {
            const bool byLevel = section.Has("level");  // all editions have this sale, but hardly any ids in common
            const char* const by = byLevel ? "level" : "id";
            const int wanted = section.Int(by, 1, 1000000), percent = section.Int("percent", 1, 99);
            int found = 0;
            for (auto& [id, entry] : shop)
                if ((byLevel ? entry.level : id) == wanted) {
                    entry.discount = percent;
                    ++found;
                }
            if (!found) catalogue.doubts.push_back(section.Tell(by, "isn't sold, so it isn't on sale"));
            section.NothingElse();
        }
    };
    read("vehicles", catalogue.vehicles);
    read("camouflages", catalogue.camouflages);
    read("decals", catalogue.decals);
    read("kits", catalogue.kits);
    file.NothingElse();
}

// Checks what one file says about another.
static void CheckConnections(const Catalogue& catalogue) {
    auto fail = [](const std::string& problem) { throw std::runtime_error(problem); };

    // Every battle room belongs to a group, and takes its bots from there.
    for (int group = 1; group <= catalogue.HighestGroup(); group++)
        if (std::ranges::none_of(catalogue.vehicles, [&](auto& entry) { return entry.second.group == group && !entry.second.hidden; }))
            fail("vehicles.json: no released vehicle in group " + std::to_string(group));

    const VehicleEntry* first = catalogue.FirstVehicle();
    if (!first) fail("vehicles.json: no released vehicle is free from level 1 on, for new players");

    for (auto [file, outfits] : {std::pair("camouflages.json", &catalogue.camouflages), {"decals.json", &catalogue.decals}})
        for (auto& [id, outfit] : *outfits)
            if (int(outfit.prices.size()) < catalogue.HighestGroup())
                fail(std::string(file) + ": prices of " + std::to_string(id) + " must have one for each vehicle group");

    for (auto [id, amount] : catalogue.rules.firstConsumables)
        if (!catalogue.consumables.contains(id))
            fail("rules.json: new players get the consumable " + std::to_string(id) + ", which doesn't exist");

    auto check = [&](const std::string& holder, const std::vector<Reward>& rewards) {
        for (auto& reward : rewards)
            if ((reward.type == "consumable" && !catalogue.consumables.contains(reward.id)) ||
                (reward.type == "cam" && !catalogue.camouflages.contains(reward.id)) ||
                (reward.type == "decal" && !catalogue.decals.contains(reward.id)))
                fail(holder + " holds a " + reward.type + " that doesn't exist");
    };
    for (auto& [id, kit] : catalogue.kits) check("kits.json: kit " + std::to_string(id), kit.rewards);
    check("prizes.json: a day", catalogue.prizes.days);
    check("prizes.json: the wheel", catalogue.prizes.sectors);
    for (auto& [id, notification] : catalogue.promotions.notifications)
        check("promotions.json: notification " + std::to_string(id), notification.rewards);
}

double Catalogue::SaleEnds(double now) const {
    if (!saleRepeatDays || now < firstSaleEnds) return firstSaleEnds;
    double period = saleRepeatDays * 86400.0;
    return firstSaleEnds + (std::floor((now - firstSaleEnds) / period) + 1) * period;
}

const VehicleEntry* Catalogue::FirstVehicle() const {
    for (auto& [id, vehicle] : vehicles)
        if (vehicle.price.amount == 0 && vehicle.level == 1 && !vehicle.vip && id != GameRules::vehicleWithMostFuel) return &vehicle;
    return nullptr;
}

int Catalogue::HighestGroup() const {
    int highest = 0;
    for (auto& [id, vehicle] : vehicles) highest = std::max(highest, vehicle.group);
    return highest;
}

Catalogue Catalogue::Read(const std::map<std::string, Json>& files) {
    const auto file = [&](const std::string& name) {
        const auto found = files.find(name + ".json");
        if (found == files.end()) throw std::runtime_error(name + ".json is missing");
        return Section(found->second, found->first + ": ");
    };
    Catalogue catalogue;
    catalogue.vehicles = ReadShop(file("vehicles"), "vehicles", ReadVehicle, &catalogue.announced.vehicles);
    catalogue.camouflages = ReadShop(file("camouflages"), "camouflages", ReadOutfit, &catalogue.announced.camouflages);
    catalogue.decals = ReadShop(file("decals"), "decals", ReadOutfit, &catalogue.announced.decals);
    catalogue.consumables = ReadShop(file("consumables"), "consumables", ReadConsumable);
    catalogue.kits = ReadShop(file("kits"), "kits", ReadKit);
    catalogue.products = ReadProducts(file("products"), catalogue);
    ReadModules(file("modules"), catalogue);
    ReadSales(file("sales"), catalogue);
    catalogue.maps = ReadMaps(file("maps"));
    catalogue.rules = ReadRules(file("rules"), file("earnings"));
    auto& options = catalogue.rules.options;
    options["MatchmakerSettings"] = ReadMatchmaking(file("matchmaking"));
    options["BotSettings"] = ReadBots(file("bots"), catalogue.botNames, catalogue.doubts);
    // Without bots to fill up a battle, players may join it for as long as it lasts. Friends who come and go keep it open all evening.
    constexpr int wholeEvening = 24 * 60;  // minutes
    if (!options["BotSettings"]["isBotsEnabled"]) options["GameData"]["battleRoomLifetime"] = wholeEvening;
    catalogue.promotions = Promotions::Read(file("promotions"), options, catalogue.doubts);
    catalogue.prizes = Prizes::Read(file("prizes"), file("quests"), options);
    catalogue.community = Community::Read(file("community"), options);
    CheckConnections(catalogue);
    AllowForBestIncome(catalogue);  // sets each vehicle's `mostAMinute`
    return catalogue;
}
