#pragma once
#include <array>
#include <chrono>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "servers/gameserver/Json.h"
#include "servers/gameserver/Price.h"
#include "servers/gameserver/catalogue/Community.h"
#include "servers/gameserver/catalogue/Prizes.h"
#include "servers/gameserver/catalogue/Promotions.h"

// The values that everything in the shops has.
struct ShopEntry {
    int id = 0;
    int position = 0;  // in the shop, by the order in the file
    int level = 1;     // from which a player can have it
    bool hidden = false, vip = false;
    int discount = 0;  // percent, until the sale ends
};

struct VehicleEntry : ShopEntry {
    std::string name, type;
    int group = 1;
    Price price;
    double armor = 0, damage = 0, rocketDamage = 0, speed = 0, rateOfFire = 0, flaresAMinute = 0;
    int moduleLevels = 0;           // how far each of its modules can be improved
    bool ignoringCritHits = false;  // a hit on a weak spot is like any other
    struct Income {
        double silver = 0, experience = 0;
    } mostAMinute;  // that it can earn, with all its modules (BestIncome.h)
};

// One kind of module, for all vehicles. The gains are shares of the vehicle's base value, at the highest level that there is.
struct ModuleEntry {
    std::string primary, secondary;
    double primaryGain = 0, secondaryGain = 0;
    double priceRatio = 1;
};

// A camouflage or a decal.
struct OutfitEntry : ShopEntry {
    double lifetime = 0;        // hours
    std::vector<Price> prices;  // by vehicle group
    double armorGain = 0, speedGain = 0;
    double damageGain = 0, rocketDamageGain = 0;  // the same, unless the catalogue names both
    double rateOfFireGain = 0;                    // also for the flares
};

struct ConsumableEntry : ShopEntry {
    Price price;
    int count = 0;        // pieces in one purchase
    double lifetime = 0;  // hours that a super weapon lasts
    int mostInBattle = 0;
    bool superWeapon = false;
    Json battle;  // what it does in battle; only the game reads it
};

struct KitEntry : ShopEntry {
    Price price;
    std::string icon, textKey;
    std::vector<Reward> rewards;
};

// A product of the phone's store, for real money.
struct ProductEntry {
    std::string id, type;
    Price gives, bonus;
    int vipDays = 0;
    int vehicle = 0, camouflage = 0, decal = 0;  // come with the product
    int dailyGold = 0, dailyGoldDays = 0;
    int offerDays = 0;  // how long a kit is offered after a player's first visit
    double cost = 0;
    std::string currency;
    std::string picture;                         // empty: the game chooses one
    int givesOnSale = 0;                         // the amount or the days that it gives during a sale, bonus included; 0: as usual
    std::map<std::string, std::string> aliases;  // its ids in stores that use another one, by market

    bool IsCalled(const std::string& name) const;  // in any store
};

// The map id that stands for any of the others.
constexpr int randomMap = 1000;

struct MapEntry {
    int id = 0;
    int level = 1, fuel = 1;
    bool tutorial = false, comingSoon = false;
};

// What a battle pays, and how much at most. The limits are needed because the server can't check the kills and pick-ups that a
// game reports.
struct Earnings {
    int silverForKill = 0;
    std::vector<double> silverForPlace;
    int experienceForBattle = 0;                          // for players who have taken part and stay to its end
    int wayToTakePart = 0;                                // driving this far counts as taking part, even without a hit; 0: it never does
    double experienceForDamage = 0, silverForDamage = 0;  // for each point
    double vipSilver = 1, vipExperience = 1;
    double silverPerMinute = 0, experiencePerMinute = 0, goldPerMinute = 0;
    BattleIncome mostADay;             // without the extra share for VIP status
    double longestBattle = 0;          // the most minutes for which one battle is paid
    double firstBattleExperience = 1;  // factor for each vehicle's first battle of a day
};

struct Rules {
    double refuellingTime = 60;                         // seconds for each can
    int fuelForInvite = 10;                             // cans, once a day
    int gold = 0, silver = 0, experience = 0;           // of a new player
    int tutorialsDone = 0;                              // how many of the first tutorials a new player skips
    std::vector<std::pair<int, int>> firstConsumables;  // id, and pieces or hours
    Price nicknameChange;
    int oldOdometerPoint = 1;     // metres; for databases of older servers (Upgrade in Tables.h)
    double battleDuration = 300;  // seconds that a battle lasts
    int hastenPrice = 1;          // gold for a quick return to the battle
    int sandboxLevel = 6;         // up to this level, players in a vehicle of group 1 fight only each other
    bool freeSandboxRespawn = false;
    Earnings earnings;
    Json mapBonuses;  // sent to the game with each battle
    Json options;     // sections of the document that the game reads at its start
};

// What is dressed for a holiday is so from its first to its last day, each year. Without days, it always is.
struct Holiday {
    std::string name;  // the game's, such as "isHalloween"
    std::chrono::month_day first{std::chrono::January / 1}, last{std::chrono::December / 31};

    bool IsOn(double now) const;
};

// Everything that a designer sets, read once at the start.
struct Catalogue {
    std::map<int, VehicleEntry> vehicles;
    std::array<ModuleEntry, 5> modules;                                             // in the order of `moduleNames`
    std::vector<double> moduleShares, modulePrices, deliveryMinutes, deliveryGold;  // of modules, by level
    std::map<int, OutfitEntry> camouflages, decals;
    struct {  // what the shops announce as coming soon; nobody can have it yet
        std::map<int, VehicleEntry> vehicles;
        std::map<int, OutfitEntry> camouflages, decals;
    } announced;
    std::map<int, ConsumableEntry> consumables;
    std::map<int, KitEntry> kits;
    std::vector<ProductEntry> products;
    std::vector<MapEntry> maps;
    std::vector<Json> botNames;
    Rules rules;
    Promotions promotions;
    Prizes prizes;
    Community community;
    std::vector<Holiday> holidays;
    double firstSaleEnds = 0;
    int saleRepeatDays = 0;   // 0: it ends for good
    int storeOffersEach = 0;  // how often a player gets more gold, more silver and more VIP days in one sale; 0: any number of times

    // What the log tells of sales and offers that are left out. An update may put something on sale that a host has removed or changed.
    std::vector<std::string> doubts;
    int mistakes = 0;  // in the host's changes

    // Reads the files in `folder`, and what a host has changed in files of the same names in `own`. A change with which the catalogue can't
    // be read is left out, and logged as an error. Everything in `folder` must be right.
    static Catalogue Load(const std::filesystem::path& folder, const std::filesystem::path& own = {});
    static Catalogue Read(const std::map<std::string, Json>& files);  // throws an error that names the file and the key

    int HighestGroup() const;
    const VehicleEntry* FirstVehicle() const;  // what a new player drives
    double SaleEnds(double now) const;         // in the past if no sale is running

    // The document that the game reads at its start.
    Json Options() const;
    Json SalesForGame(double now) const;  // its only section that changes with time
};
