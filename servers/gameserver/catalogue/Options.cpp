#include <cctype>
#include <cmath>

#include "servers/gameserver/Profile.h"
#include "servers/gameserver/catalogue/Catalogue.h"

// Puts the catalogue under the keys of the document that the game reads at its start.

static Json ShopEntryForGame(const ShopEntry& entry) {
    return {{"id", entry.id},
            {"position", entry.position},
            {"availabilityLevel", entry.level},
            {"isHidden", entry.hidden},
            {"isVip", entry.vip}};
}

static std::string LowerCase(std::string text) {
    for (char& c : text) c = char(std::tolower(c));
    return text;
}

static Json VehicleForGame(const VehicleEntry& vehicle, const Catalogue& catalogue) {
    Json sent = ShopEntryForGame(vehicle);
    sent["price"] = PriceForGame(vehicle.price);
    sent["tankName"] = vehicle.name;
    sent["tankGroup"] = vehicle.group;
    sent["tankType"] = vehicle.type;
    sent["baseArmor"] = vehicle.armor;
    sent["baseDamage"] = vehicle.damage;
    sent["baseRocketDamage"] = vehicle.rocketDamage;
    sent["baseSpeed"] = vehicle.speed;
    sent["baseROF"] = vehicle.rateOfFire;
    sent["baseIrcmRof"] = vehicle.flaresAMinute;
    sent["ignoringCritHits"] = int(vehicle.ignoringCritHits);

    // Each level's entry holds the total gain up to it. All vehicles gain the same share at a level; better ones have more levels.
    auto baseValue = [&](const std::string& parameter) {
        if (parameter == "Armor") return vehicle.armor;
        if (parameter == "Damage") return vehicle.damage;
        if (parameter == "RocketDamage") return vehicle.rocketDamage;
        if (parameter == "Speed") return vehicle.speed;
        if (parameter == "IRCMRoF") return vehicle.flaresAMinute;
        return parameter == "RoF" ? vehicle.rateOfFire : 0;
    };
    for (size_t i = 0; i < moduleNames.size(); i++) {
        const ModuleEntry& module = catalogue.modules[i];
        Json& levels = sent[LowerCase(moduleNames[i]) + "Upgrades"] = Json::array();
        for (int level = 1; level <= vehicle.moduleLevels; level++) {
            double share = catalogue.moduleShares[level - 1];
            auto gain = [&](double whole, const std::string& parameter) {
                return std::round(whole * share * baseValue(parameter) * 10) / 10;
            };
            levels.push_back({{"primaryGain", gain(module.primaryGain, module.primary)},
                              {"secondaryGain", gain(module.secondaryGain, module.secondary)}});
        }
    }
    return sent;
}

static Json ModulesForGame(const Catalogue& catalogue) {
    Json sent = {{"speedupPrices", catalogue.deliveryGold}, {"inventionTime", catalogue.deliveryMinutes}};
    for (size_t i = 0; i < moduleNames.size(); i++) {
        const ModuleEntry& module = catalogue.modules[i];
        sent[LowerCase(moduleNames[i]) + "Info"] = {{"id", int(i) + 1},
                                                    {"type", moduleNames[i]},
                                                    {"primaryParameter", module.primary},
                                                    {"secondaryParameter", module.secondary},
                                                    {"priceRatio", module.priceRatio},
                                                    {"prices", catalogue.modulePrices}};
    }
    return Json::array({sent});
}

static Json OutfitForGame(const OutfitEntry& outfit) {
    Json sent = ShopEntryForGame(outfit);
    sent["lifetime"] = outfit.lifetime;
    sent["armorGain"] = outfit.armorGain;
    sent["damageGain"] = outfit.damageGain;
    sent["rocketDamageGain"] = outfit.rocketDamageGain;
    sent["speedGain"] = outfit.speedGain;
    sent["rofGain"] = sent["ircmRofGain"] = outfit.rateOfFireGain;
    sent["pricesToGroups"] = Json::array();
    for (auto& price : outfit.prices) sent["pricesToGroups"].push_back(PriceForGame(price));
    return sent;
}

static Json ConsumableForGame(const ConsumableEntry& consumable) {
    Json sent = {{"id", consumable.id},
                 {"position", consumable.position},
                 {"isHidden", consumable.hidden},
                 {"isVip", consumable.vip},
                 {"price", PriceForGame(consumable.price)},
                 {"countToBuy", consumable.count},
                 {"maxInBattle", consumable.mostInBattle},
                 {"lifetime", int(consumable.lifetime * 3600)},
                 {"isSuperWeapon", consumable.superWeapon}};
    sent.update(consumable.battle);
    return sent;
}

static Json KitForGame(const KitEntry& kit) {
    Json sent = ShopEntryForGame(kit);
    sent["price"] = PriceForGame(kit.price);
    sent["icon"] = kit.icon;
    sent["localizationKey"] = kit.textKey;
    sent["items"] = Json::array();
    for (auto& reward : kit.rewards) sent["items"].push_back(reward.ForGame());
    return sent;
}

static Json ProductForGame(const ProductEntry& product) {
    Json sent = {{"id", product.id},
                 {"type", product.type},
                 {"isActive", true},
                 {"spriteName", product.picture},
                 {"iapType", "Consumable"},
                 {"vipSeconds", product.vipDays * 86400},
                 {"costForPlayer", product.cost},
                 {"currency", product.currency}};
    if (product.type == "Gold" || product.type == "Silver") {
        sent["price"] = PriceForGame(product.gives);
        sent["bonusPrice"] = PriceForGame(product.bonus);
    }
    for (auto& [market, alias] : product.aliases) sent["aliases"].push_back({{"market", market}, {"alias", alias}});
    return sent;
}

Json Catalogue::SalesForGame(double now) const {
    double ends = SaleEnds(now);
    Json sent = {{"endTime", (long long)ends}};
    for (auto& holiday : holidays)
        if (holiday.IsOn(now)) sent[holiday.name] = true;
    if (now >= ends) return sent;  // the game takes any store offer that is listed to be part of a running sale

    // A sale that repeats begins again as soon as it ends. Games that are running then move its end on, but not that of each discount.
    if (saleRepeatDays) sent["repeatDays"] = saleRepeatDays;
    const double discountEnds = saleRepeatDays ? 1e11 : ends;  // Unix seconds
    auto add = [&](const char* key, const auto& shop) {
        sent[key] = Json::array();
        for (auto& [id, entry] : shop)
            if (entry.discount) sent[key].push_back({{"id", id}, {"endTime", discountEnds}, {"discount", entry.discount}});
    };
    add("TankOffers", vehicles);
    add("PatternOffers", camouflages);
    add("DecalOffers", decals);
    add("KitOffers", kits);
    for (auto& product : products) {
        if (!product.givesOnSale) continue;
        if (product.type == "Vip")
            sent["VIPOffers"].push_back({{"id", product.id}, {"durationDiff", product.givesOnSale - product.vipDays}});
        else
            sent["BankOffers"].push_back({{"id", product.id}, {"price", PriceForGame({/*gold=*/product.gives.gold, product.givesOnSale})}});
    }
    return sent;
}

Json Catalogue::Options() const {
    Json options = rules.options;
    options["GameData"]["changeNickPrice"] = PriceForGame(rules.nicknameChange);
    options["GameData"]["fuelForInvite"] = rules.fuelForInvite;
    options["HangarController"]["refuellingTime"] = int(rules.refuellingTime);

    Json& shops = options["TanksData"];
    for (auto* key : {"tanks", "patterns", "decals", "consumables", "kits"}) shops[key] = Json::array();
    for (auto& [id, vehicle] : vehicles) shops["tanks"].push_back(VehicleForGame(vehicle, *this));
    for (auto& [id, camouflage] : camouflages) shops["patterns"].push_back(OutfitForGame(camouflage));
    for (auto& [id, decal] : decals) shops["decals"].push_back(OutfitForGame(decal));
    auto announce = [](Json entry, Json& shop) {
        entry["comingSoon"] = 1;
        shop.push_back(std::move(entry));
    };
    for (auto& [id, vehicle] : announced.vehicles) announce(VehicleForGame(vehicle, *this), shops["tanks"]);
    for (auto& [id, camouflage] : announced.camouflages) announce(OutfitForGame(camouflage), shops["patterns"]);
    for (auto& [id, decal] : announced.decals) announce(OutfitForGame(decal), shops["decals"]);
    for (auto& [id, consumable] : consumables) shops["consumables"].push_back(ConsumableForGame(consumable));
    for (auto& [id, kit] : kits) shops["kits"].push_back(KitForGame(kit));
    shops["modules"] = ModulesForGame(*this);

    options["Maps"] = Json::array();
    for (auto& map : maps)
        options["Maps"].push_back({{"mapId", map.id},
                                   {"isEnabled", !map.comingSoon},
                                   {"mapLevel", map.level},
                                   {"tutorMap", map.tutorial},
                                   {"fuelRequired", map.fuel}});

    options["DonateCatalog"] = Json::array();
    for (auto& product : products) options["DonateCatalog"].push_back(ProductForGame(product));

    // The push service's keys aren't in the catalogue: GameServer fills them in from its settings.
    options["PushwooshSettings"] = {{"appCode", ""}, {"gcmId", ""}};

    // The game refuses a document without these sections, even if they are empty.
    for (auto* key : {"SocialSettings", "ProfileInfo"}) options[key] = Json::object();
    return options;
}
