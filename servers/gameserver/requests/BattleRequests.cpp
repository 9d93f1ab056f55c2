#include <algorithm>
#include <climits>
#include <cmath>

#include "servers/gameserver/Battle.h"
#include "servers/gameserver/ClientSettings.h"
#include "servers/gameserver/Signing.h"
#include "servers/gameserver/requests/Handlers.h"
#include "servers/gameserver/requests/Quests.h"

static Json BattleAnswer(const Request& request, const Battle& battle) {
    Json answer = {{"battleId", battle.id},
                   {"options", {{"BonusDispatcher", request.catalogue.rules.mapBonuses}}},
                   {"bots", {{"names", request.catalogue.botNames}}}};
    if (battle.quest) answer["quest"] = QuestForGame(request, battle);
    return answer;
}

static std::string DeviceOf(const Request& request) {
    return Digest({request.form.Shared("device")}).substr(0, 16);
}

Json StartBattle(Request& request) {
    Profile& profile = request.profile;
    if (int known = Battle::FindStart(request.database, profile.id, request.signature))
        return BattleAnswer(request, Battle::Load(request.database, profile.id, known));
    Json report = ParseJson(request.form.Text("json", 100000));
    long long mapId = IntegerAt(report, "mapId", 0, randomMap), fuel = IntegerAt(report, "fuel", 0, 100);

    // 1. The map, for this player. Who lets chance choose the map pays what chance costs.
    auto& maps = request.catalogue.maps;
    auto map = std::ranges::find(maps, mapId, &MapEntry::id);
    if (map == maps.end() || map->comingSoon || profile.Level() < map->level)
        throw Refusal(ErrorCode::BadRequest, "the map isn't open to the player");
    auto chance = std::ranges::find(maps, randomMap, &MapEntry::id);
    if (fuel != map->fuel && (chance == maps.end() || fuel != chance->fuel)) throw Refusal(ErrorCode::BadRequest, "another amount of fuel");

    // 2. The game reckons its fuel itself in between, and may be some seconds ahead.
    constexpr double ahead = 0.1;
    if (profile.fuel + ahead < double(fuel)) throw Refusal(ErrorCode::BadRequest, "not enough fuel");
    profile.fuel = std::max(0.0, profile.fuel - double(fuel));

    Battle battle{.vehicle = profile.installedVehicle, .device = DeviceOf(request), .started = request.now, .reported = request.now};
    if (IsBattleTutorialDone(profile.clientSettings)) battle.quest = CurrentQuest(profile);
    battle.Start(request.database, profile.id, request.signature);
    return BattleAnswer(request, battle);
}

// Gold spent in battle. The game has let the player spend what the battle itself gave; that is settled when it ends.
static void SpendGold(Profile& profile, Battle& battle, long long gold) {
    int now = int(std::min<long long>(gold, profile.gold));
    profile.gold -= now;
    battle.owedGold += int(gold) - now;
}

static void TakeItem(Battle& battle, const std::string& item, long long amount) {
    static const char* const kinds[] = {"Silver", "Gold",   "GoldRush", "Experience", "Fuel",        "Health",
                                        "Attack", "Reload", "Boost",    "Landmine",   "MissileShell"};
    if (!std::ranges::count(kinds, item)) return;
    battle.pickups[item]++;
    if (item == "Experience") battle.experience += amount;
    if (item == "Silver") battle.silver += amount;
    if (item == "Gold") battle.gold += amount;
}

static void UseConsumable(Request& request, long long id) {
    auto owned = request.profile.consumables.find(int(id));
    auto entry = request.catalogue.consumables.find(int(id));
    if (owned == request.profile.consumables.end() || entry == request.catalogue.consumables.end() || entry->second.superWeapon) return;
    if (--owned->second.count <= 0) request.profile.consumables.erase(owned);
}

// One of the game's own counters, which are only shown: a strange one mustn't cost the player the battle's income.
static long long Counter(const Json& counters, const char* key) {
    auto found = counters.find(key);
    return found != counters.end() && found->is_number() ? (long long)std::clamp(found->get<double>(), 0.0, 2e9) : 0;
}

static void TakeCounters(Battle& battle, const Json& event) {
    auto sent = event.find("stats");
    if (sent == event.end()) return;
    for (auto* key : {"odometer", "shoots", "shootsSaclos", "shootsIrcm", "hits", "hitsSaclos", "takenHits", "takenHitsSaclos",
                      "givenDamage", "givenDamageSaclos", "takenDamage", "takenDamageSaclos", "earnedGold"})
        battle.counters[key] = Counter(*sent, key);
}

// What a battle earned. The page after it shows what it brings with VIP status and without; the player gets one of them.
struct Income {
    int award = 0;  // silver for the place
    int silver = 0, experience = 0, gold = 0;
    int vipSilver = 0, vipExperience = 0;
};

static Income EarnedIn(const Battle& battle, bool awarded, long long place, double minutes, const Earnings& rules) {
    auto limited = [&](long long earned, double perMinute) { return int(std::min(double(earned), std::ceil(perMinute * minutes))); };
    Income income;
    if (awarded && battle.kills > 0 && place >= 1 && place <= (long long)rules.silverForPlace.size())
        income.award = limited((long long)rules.silverForPlace[place - 1], rules.silverPerMinute);
    long long silver = battle.silver + (long long)battle.kills * rules.silverForKill;
    income.silver = limited(income.award + silver, rules.silverPerMinute) - income.award;
    income.experience = limited(battle.experience, rules.experiencePerMinute);
    // The pot of a gold rush may be lost again: only the game's count of gold at the end tells that the player has kept it.
    long long pot = battle.pickups.contains("GoldRush") ? std::max(Counter(battle.counters, "earnedGold") - battle.gold, 0LL) : 0;
    income.gold = limited(battle.gold + pot, rules.goldPerMinute);
    income.vipSilver = int(std::lround(income.silver * rules.vipSilver));
    income.vipExperience = int(std::lround(income.experience * rules.vipExperience));
    return income;
}

// The numbers of the page after the battle: income, what the server counted, and the game's own counters.
static Json StatsForGame(const Battle& battle, const Income& income, bool vip) {
    Json stats = {{"gold", income.gold},
                  {"silverBase", income.silver},
                  {"silverVIP", income.vipSilver},
                  {"experienceBase", income.experience},
                  {"experienceVIP", income.vipExperience},
                  {"isBattleAsVip", vip},
                  {"frags", battle.kills},
                  {"deaths", battle.deaths},
                  {"maxKillsInARow", battle.mostKillsInARow},
                  {"fuel", battle.Pickups("Fuel")},
                  {"speedBoosters", battle.Pickups("Boost")},
                  {"reloadBoosters", battle.Pickups("Reload")},
                  {"attackBoosters", battle.Pickups("Attack")},
                  {"heals", battle.Pickups("Health")},
                  {"mines", battle.Pickups("Landmine")},
                  {"missiles", battle.Pickups("MissileShell")},
                  {"mileage", Counter(battle.counters, "odometer")}};
    stats.update(battle.counters);
    return stats;
}

// Of teams, only the winners are awarded for their places: the page after the battle tells the others of no award. A draw is no victory.
static bool IsTeamsDefeat(const Json& event) {
    const auto score = [&](const char* key) { return IntegerAt(event, key, INT_MIN, INT_MAX); };
    return event.contains("myTeamScore") && score("myTeamScore") <= score("enemyTeamScore");
}

static void EndBattle(Request& request, Battle& battle, const Json& event) {
    Profile& profile = request.profile;
    const Earnings& rules = request.catalogue.rules.earnings;
    bool proper = IntegerAt(event, "isProperBattleEnd", 0, 1), enough = event.value("isEnoughPlayers", false);
    long long place = IntegerAt(event, "place", 0, 1000);

    // 1. Each minute pays once, however many battles report it.
    double minutes = std::clamp((battle.reported - std::max(battle.started, profile.paidUntil)) / 60, 0.0, rules.longestBattle);
    profile.paidUntil = std::max(profile.paidUntil, battle.reported);
    Income income = EarnedIn(battle, proper && enough && !IsTeamsDefeat(event), place, minutes, rules);

    // 2. The player gets it, less the gold that was spent before it was there.
    bool vip = profile.IsVip(request.now);
    BattleIncome paid{income.award + (vip ? income.vipSilver : income.silver), income.gold, vip ? income.vipExperience : income.experience};
    profile.Receive({false, paid.silver});
    profile.Receive({true, paid.gold});
    profile.gold = std::max(0, profile.gold - battle.owedGold);
    EarnExperience(request, paid.experience);
    profile.services.incomeToDouble = vip ? BattleIncome() : paid;
    profile.fuel = std::min(profile.fuel + battle.pickups["Fuel"], double(profile.MaxFuel(request.now)));
    if (auto vehicle = profile.vehicles.find(battle.vehicle); vehicle != profile.vehicles.end()) vehicle->second.battles++;

    // 3. The day's first battle with a vehicle may teach more than the others.
    const bool isFirst = paid.experience > 0 && std::ranges::count(VehiclesWithMoreExperience(request), battle.vehicle);
    if (isFirst) {
        EarnExperience(request, int(double(paid.experience) * (rules.firstBattleExperience - 1)));
        for (auto* experience : {&income.experience, &income.vipExperience}) *experience = int(*experience * rules.firstBattleExperience);
        profile.rewards.firstBattles[battle.vehicle] = profile.rewards.day;
    }

    // 4. The answer, which is kept in case it gets lost.
    battle.result = {{"result", {{"place", place}, {"isProperBattleEnd", proper}, {"isEnoughPlayers", enough}}},
                     {"stats", StatsForGame(battle, income, vip)}};
    battle.result["stats"]["isDoubleExp"] = isFirst;
    battle.result["quest"] = SettleQuest(request, battle);
    if (income.award) battle.result["result"]["award"] = {{"currency", "Silver"}, {"value", income.award}};
}

// A report that the server wasn't there to hear comes later, and must not take its time from the next battle. The game's clock may be
// wrong, so only the event's age counts.
static double TimeOf(const Request& request, const Battle& battle, const Json& event) {
    constexpr long long latest = 1LL << 40;
    if (!event.contains("timestamp") || !request.form.Has("timestamp")) return request.now;
    const double age = double(request.form.Number("timestamp", 0, latest) - IntegerAt(event, "timestamp", 0, latest));
    return std::clamp(request.now - age, std::min(battle.reported, request.now), request.now);
}

static void TakeEvent(Request& request, Battle& battle, const Json& event) {
    std::string path = event.value("path", "");
    battle.reported = TimeOf(request, battle, event);
    TakeCounters(battle, event);
    if (path == "/battle/kill") {
        battle.experience += IntegerAt(event, "experience", 0, 1000000);
        battle.kills++;
        battle.revenged |= battle.lastKiller && battle.lastKiller == IntegerAt(event, "victimId", INT_MIN, INT_MAX);
        battle.mostKillsInARow = std::max(battle.mostKillsInARow, ++battle.killsInARow);
    } else if (path == "/battle/death") {
        battle.deaths++;
        battle.lastKiller = int(IntegerAt(event, "killerId", INT_MIN, INT_MAX));
        battle.killsInARow = 0;
    } else if (path == "/battle/useConsumable") {
        UseConsumable(request, IntegerAt(event, "consumableId", 0, 1000000));
    } else if (path == "/battle/buyBonus" || path == "/battle/buyProlongation") {
        // Of a prolongation the game names the price of the next one, which is twice what the player was shown.
        const auto named = IntegerAt(event.value("price", Json::object()), "value", 0, 1000000);
        SpendGold(request.profile, battle, path == "/battle/buyProlongation" ? named / 2 : named);
    } else if (path == "/battle/buyHastenRespawn") {
        const Rules& rules = request.catalogue.rules;
        bool isFree = request.profile.IsVip(request.now) || (rules.freeSandboxRespawn && request.profile.Level() <= rules.sandboxLevel);
        if (!isFree) SpendGold(request.profile, battle, rules.hastenPrice);
    } else if (path == "/battle/takeItem") {
        TakeItem(battle, event.value("item", ""), IntegerAt(event, "amount", 0, 1000000));
    } else if (path == "/battle/end") {
        EndBattle(request, battle, event);
    }
}

Json TakeBattleEvents(Request& request) {
    constexpr size_t mostEvents = 5000;
    Battle battle = Battle::Load(request.database, request.profile.id, int(request.form.Number("battleId", 1, 2000000000)));

    bool hasEnd = false;
    for (std::string_view text : request.form.All("events[]")) {
        Json event = ParseJson(text);
        int id = int(IntegerAt(event, "eventId", 0, 1000000));
        hasEnd = hasEnd || event.value("path", "") == "/battle/end";
        // Events that were counted already came with a batch whose answer got lost. After the end nothing counts any more.
        if (!battle.result.is_null() || battle.events.size() >= mostEvents || !battle.events.insert(id).second) continue;
        TakeEvent(request, battle, event);
    }
    battle.Store(request.database);

    if (!hasEnd) return battle.quest ? Json{{"quest", {{"current", QuestForGame(request, battle)}}}} : Json();
    request.changed.insert(request.changed.end(), {"Experience", "Gold", "Silver", "Fuel", "MaxFuel", "LastVisit", "Tanks",
                                                   "DoubleExpTanks", "Consumables", "LastLevelUpAward", "Quests", "Ads", "Notifications"});
    return battle.result;
}

// A game that was killed never reports its battle's end. When its device starts again, the battle counts as left early, with
// what had been told of it. One that another device plays may still be going on, and of those that the game names it tells the rest.
void SettleAbandonedBattles(Request& request) {
    const std::string kept = request.form.Has("keptBattles") ? "," + request.form.Text("keptBattles", 200) + "," : "";
    double longest = request.catalogue.rules.earnings.longestBattle * 60;
    for (Battle& battle : Battle::Unended(request.database, request.profile.id)) {
        if (kept.find("," + std::to_string(battle.id) + ",") != kept.npos) continue;
        if (battle.device != DeviceOf(request) && request.now - battle.reported < longest) continue;
        EndBattle(request, battle, Json::object());
        battle.Store(request.database);
    }
}
