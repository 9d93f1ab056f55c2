#include <algorithm>
#include <climits>
#include <cmath>

#include "engine/net/Digest.h"
#include "engine/net/GuardedLog.h"
#include "servers/gameserver/Battle.h"
#include "servers/gameserver/BattlePay.h"
#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/ClientSettings.h"
#include "servers/gameserver/requests/Handlers.h"
#include "servers/gameserver/requests/Quests.h"

static std::string DeviceOf(const Request& request) {
    return Digest({request.form.IfGiven("device")}).substr(0, 16);
}

// Another device's battle that hasn't ended may still be going on, unless nothing was heard of it for longer than a battle lasts.
static bool IsPlayedElsewhere(const Request& request, const Battle& battle) {
    return battle.device != DeviceOf(request) && request.now - battle.reported < request.catalogue.rules.earnings.longestBattle * 60;
}

static Json BattleAnswer(const Request& request, const Battle& battle) {
    const auto unended = Battle::Unended(request.database, request.profile.id);
    Json answer = {{"battleId", battle.id},
                   {"options", {{"BonusDispatcher", request.catalogue.rules.mapBonuses}}},
                   {"bots", {{"names", request.catalogue.botNames}}},
                   {"playsElsewhere", std::ranges::any_of(unended, [&](auto& other) { return IsPlayedElsewhere(request, other); })}};
    if (battle.quest) answer["quest"] = QuestForGame(request, battle);
    return answer;
}

Json StartBattle(Request& request) {
    Profile& profile = request.profile;
    // A request that is repeated because its answer got lost has the same signature, and doesn't start a second battle.
    if (int known = Battle::FindStart(request.database, profile.id, request.signature))
        return BattleAnswer(request, Battle::Load(request.database, profile.id, known));
    Json report = ParseJson(request.form.Text("json", 100000));
    const long long mapId = NumberAt(report, "mapId", 0, INT_MAX), shownFuel = NumberAt(report, "fuel", 0, INT_MAX);

    // 1. Check that the player may go to this map, and find out what fuel it costs. Players who chose the random map were shown its price,
    //    and pay that. Any other amount comes from a game that was started before the host changed it, and doesn't count.
    auto& maps = request.catalogue.maps;
    auto map = std::ranges::find(maps, mapId, &MapEntry::id);
    if (map == maps.end() || map->comingSoon || profile.Level() < map->level) throw Refusal("the map isn't open to the player");
    auto randomEntry = std::ranges::find(maps, randomMap, &MapEntry::id);
    const int fuel = randomEntry != maps.end() && shownFuel == randomEntry->fuel ? randomEntry->fuel : map->fuel;

    // 2. Take the fuel. The game lets it grow by its own clock, which may be some seconds ahead.
    constexpr double ahead = 0.1;  // cans
    if (profile.fuel + ahead < double(fuel)) throw Refusal("not enough fuel");
    profile.fuel = std::max(0.0, profile.fuel - double(fuel));

    constexpr size_t longestRoomName = 100;
    Battle battle{.vehicle = profile.installedVehicle, .device = DeviceOf(request), .started = request.now, .reported = request.now};
    if (const auto room = report.find("room"); room != report.end()) battle.room = TextAt(*room, "name").substr(0, longestRoomName);
    if (IsBattleTutorialDone(profile.clientSettings)) battle.quest = CurrentQuest(profile);
    battle.Start(request.database, profile.id, request.signature);
    return BattleAnswer(request, battle);
}

// Gold spent in battle. The game also lets players spend what they have found in that battle, which they are only paid at its end. Until
// then they owe it.
static void SpendGold(Profile& profile, Battle& battle, Amount gold) {
    const Amount now = std::min(gold, profile.gold), later = std::min(gold - now, battle.gold + battle.PotWon() - battle.owedGold);
    profile.gold -= now;
    battle.owedGold += std::max(later, Amount(0));
}

static void TakeItem(Battle& battle, const std::string& item, Amount amount) {
    const auto type = FromString<BonusType>(item);
    if (!type) return;
    battle.pickups[ToString(*type)]++;
    if (type == BonusType::Experience) battle.experience += amount;
    if (type == BonusType::Silver) battle.silver += amount;
    if (type == BonusType::Gold) battle.gold += amount;
}

// Super weapons are rented for some hours, so using one doesn't take it away.
static void UseConsumable(Request& request, long long id) {
    auto owned = request.profile.consumables.find(int(id));
    auto entry = request.catalogue.consumables.find(int(id));
    if (owned == request.profile.consumables.end() || entry == request.catalogue.consumables.end() || entry->second.superWeapon) return;
    if (--owned->second.count <= 0) request.profile.consumables.erase(owned);
}

static void TakeCounters(Battle& battle, const Json& event) {
    const auto sent = event.find("stats");
    if (sent == event.end()) return;
    for (const auto& [counter, name] : ReportedCounters()) battle.counters[name] = NumberAt(*sent, name.c_str(), 0, mostOwned);
}

// The numbers of the page after the battle: its pay with and without VIP status, what the server counted, and the game's own counters.
static Json StatsForGame(const Battle& battle, const BattlePay& pay) {
    Json stats = {{"gold", pay.today.gold},
                  {"silverBase", pay.today.silver - pay.award},
                  {"silverVIP", pay.asVip.silver - pay.award},
                  {"experienceBase", pay.today.experience},
                  {"experienceVIP", pay.asVip.experience},
                  {"isBattleAsVip", pay.isVip},
                  {"frags", battle.kills},
                  {"deaths", battle.deaths},
                  {"maxKillsInARow", battle.mostKillsInARow},
                  {"fuel", pay.fuel},
                  {"speedBoosters", battle.Pickups(BonusType::Boost)},
                  {"reloadBoosters", battle.Pickups(BonusType::Reload)},
                  {"attackBoosters", battle.Pickups(BonusType::Attack)},
                  {"heals", battle.Pickups(BonusType::Health)},
                  {"mines", battle.Pickups(BonusType::Landmine)},
                  {"missiles", battle.Pickups(BonusType::MissileShell)},
                  {"mileage", battle.Counted(BattleCounter::Mileage)}};
    stats.update(battle.counters);
    // The page has one number for all weapons.
    stats[ReportedCounters().at(BattleCounter::GivenDamage)] = battle.OfAllWeapons(BattleCounter::GivenDamage);
    return stats;
}

// In team battles, only the winners get an award for their places. The page after the battle shows none to the others. A draw
// isn't a victory.
static bool IsTeamsDefeat(const Json& event) {
    const auto score = [&](const char* key) { return NumberAt(event, key, INT_MIN, INT_MAX); };
    return event.contains("myTeamScore") && score("myTeamScore") <= score("enemyTeamScore");
}

// Shows the host when players are lost to bad connections.
static void LogEarlyEnd(const Request& request, const Battle& battle, const std::string& cause, long long ping) {
    const std::string who = "player " + std::to_string(request.profile.id);
    const auto seconds = std::llround(battle.reported - battle.started);
    request.log.Tell("battles of " + who,
                     who + " left battle " + std::to_string(battle.id) + " after " + std::to_string(seconds) + " s: " + cause +
                         (ping ? ", ping " + std::to_string(ping) + " ms" : ""),
                     request.now);
}

// For the host, whose players ask where their silver is.
static void LogCut(const Request& request, int battle, const BattlePay& pay) {
    if (pay.today == pay.earned) return;
    const auto text = [](const BattleIncome& income) {
        return std::to_string(income.silver) + " silver, " + std::to_string(income.experience) + " experience, " +
               std::to_string(income.gold) + " gold";
    };
    const std::string who = "player " + std::to_string(request.profile.id);
    request.log.Tell("pay of " + who,
                     who + " earned " + text(pay.earned) + " in battle " + std::to_string(battle) + "; the limit for " +
                         std::to_string(std::llround(pay.minutes * 60)) + " s leaves " + text(pay.inTime) +
                         "; he is paid what the limit for a day leaves of it: " + text(pay.today),
                     request.now);
}

// A player whose phone dies in a battle may start another one on a tablet. The time before that other battle is left for the phone's
// battle, which is paid later.
static void KeepTimeOfAnother(const Request& request, const Battle& battle, double begin) {
    for (Battle& other : Battle::Unended(request.database, request.profile.id)) {
        const double from = std::max(other.started, request.profile.paidUntil);
        if (other.id == battle.id || other.keptUntil || from >= begin) continue;
        other.keptFrom = from;
        other.keptUntil = begin;
        return other.Store(request.database);
    }
}

static void EndBattle(Request& request, Battle& battle, const Json& event) {
    Profile& profile = request.profile;
    const bool proper = NumberAt(event, "isProperBattleEnd", 0, 1);
    const bool enough = NumberAt(event, "isEnoughPlayers", 0, 1) || battle.HasHit();  // players who were hit may have left before the end
    const long long place = NumberAt(event, "place", 0, 1000);
    const BattleEnd end{.place = place, .isCompleted = proper && enough, .isLost = IsTeamsDefeat(event)};
    const BattlePay pay = PayFor(battle, end, profile, request.catalogue);
    LogCut(request, battle.id, pay);

    // 1. Note what limits the pay of other battles. A whole coin or can that was paid early takes its time from the next one.
    KeepTimeOfAnother(request, battle, pay.begin);
    profile.paidUntil = std::max(profile.paidUntil, battle.reported) + (pay.minutesTaken - pay.minutes) * 60;
    profile.rewards.battlesToday += pay.today;
    if (pay.isFirst) profile.rewards.firstBattles[battle.vehicle] = DayOf(battle.started);

    // 2. Pay the player, less the gold that was spent in advance.
    profile.Receive(Price::Silver(pay.Paid().silver));
    profile.Receive(Price::Gold(pay.Paid().gold));
    profile.gold = std::max(Amount(0), profile.gold - battle.owedGold);
    EarnExperience(request, pay.Paid().experience);
    profile.services.incomeToDouble = pay.toDouble;
    profile.fuel = std::min(profile.fuel + double(pay.fuel), double(profile.MaxFuel(request.now)));
    if (auto vehicle = profile.vehicles.find(battle.vehicle); vehicle != profile.vehicles.end()) vehicle->second.battles++;

    // 3. The answer, which is stored in case it gets lost.
    battle.result = {{"result", {{"place", place}, {"isProperBattleEnd", proper}, {"isEnoughPlayers", enough}}},
                     {"stats", StatsForGame(battle, pay)}};
    battle.result["stats"]["isDoubleExp"] = pay.isFirst;
    battle.result["quest"] = SettleQuest(request, battle, pay.minutesTaken);
    if (pay.award) battle.result["result"]["award"] = {{"currency", "Silver"}, {"value", pay.award}};
}

constexpr long long latestTimestamp = 1LL << 40;  // seconds: more than any clock shows

// Reports that the server missed come later, and mustn't take their time from the next battle. The game's clock may be wrong, so only the
// event's age counts.
static double TimeOf(const Request& request, const Battle& battle, const Json& event, std::optional<long long> sentAt) {
    if (!event.contains("timestamp") || !sentAt) return request.now;
    const double age = double(*sentAt - NumberAt(event, "timestamp", 0, latestTimestamp));
    return std::clamp(request.now - age, battle.reported, request.now);
}

// If the machine's clock is set back during a battle, the battle's times move with it, so that it keeps its length.
static void FollowClock(const Request& request, Battle& battle) {
    const double ahead = std::max(0.0, battle.reported - request.now);
    battle.started -= ahead;
    battle.reported -= ahead;
}

static void TakeEvent(Request& request, Battle& battle, const Json& event, std::optional<long long> sentAt) {
    const std::string path = TextAt(event, "path");
    FollowClock(request, battle);
    battle.reported = TimeOf(request, battle, event, sentAt);
    TakeCounters(battle, event);
    if (path == BattlePath::kill) {
        battle.experience += NumberAt(event, "experience", 0, 1000000);
        battle.kills++;
        battle.revenged |= battle.lastKiller && battle.lastKiller == NumberAt(event, "victimId", INT_MIN, INT_MAX);
        // The game also begins a new row after deaths that it doesn't report. An older game sends no row.
        const int mostInARow = battle.killsInARow + 1;
        battle.killsInARow = event.contains("killsInARow") ? int(NumberAt(event, "killsInARow", 1, mostInARow)) : mostInARow;
        battle.mostKillsInARow = std::max(battle.mostKillsInARow, battle.killsInARow);
    } else if (path == BattlePath::death) {
        battle.deaths++;
        battle.lastKiller = int(NumberAt(event, "killerId", INT_MIN, INT_MAX));
        battle.killsInARow = 0;
    } else if (path == BattlePath::useConsumable) {
        UseConsumable(request, NumberAt(event, "consumableId", 0, INT_MAX));
    } else if (path == BattlePath::buyBonus || path == BattlePath::buyProlongation) {
        // For a prolongation, the game reports the price of the next one, which is twice what the player was shown.
        const auto named = NumberAt(event.value("price", Json()), "value", 0, 1000000);
        SpendGold(request.profile, battle, path == BattlePath::buyProlongation ? named / 2 : named);
    } else if (path == BattlePath::buyHastenRespawn) {
        // Beginners, who only fight each other up to the sandbox's level, may get it for free.
        const Rules& rules = request.catalogue.rules;
        bool isFree = request.profile.IsVip(battle.started) || (rules.freeSandboxRespawn && request.profile.Level() <= rules.sandboxLevel);
        if (!isFree) SpendGold(request.profile, battle, rules.hastenPrice);
    } else if (path == BattlePath::takeItem) {
        TakeItem(battle, TextAt(event, "item"), NumberAt(event, "amount", 0, 1000000));
    } else if (path == BattlePath::end) {
        if (!NumberAt(event, "isProperBattleEnd", 0, 1))
            LogEarlyEnd(request, battle, TextAt(event, "disconnectCause"), NumberAt(event, "ping", 0, 100000));
        EndBattle(request, battle, event);
    }
}

Json TakeBattleEvents(Request& request) {
    constexpr long long mostEvents = 5000;
    Battle battle = Battle::Load(request.database, request.profile.id, int(request.form.Number("battleId", 1, 2000000000)));
    request.database.ExpectWrite();

    std::optional<long long> sentAt;  // read once, because a form may have thousands of fields
    if (request.form.Has("timestamp")) sentAt = request.form.Number("timestamp", 0, latestTimestamp);

    // No event may cost the player the others, least of all the end, which pays for all of them. Events that were already counted came with
    // a batch whose answer got lost.
    bool hasEnd = false;
    for (std::string_view text : request.form.All("events[]")) {
        const Json event = ObjectIn(text);
        const bool isEnd = TextAt(event, "path") == BattlePath::end;
        hasEnd = hasEnd || isEnd;
        if (event.empty() || battle.IsOver()) continue;
        const long long number = NumberAt(event, "eventId", 0, INT_MAX);
        const bool isNew = number > battle.lastEvent && number < mostEvents;
        if (isNew) battle.lastEvent = int(number);
        if (isNew || isEnd) TakeEvent(request, battle, event, sentAt);
    }
    battle.Store(request.database);

    // Until the battle ends, the game also shows the gold and silver that was found there. The profile doesn't have it yet, so a new day's
    // totals would take it away.
    if (!hasEnd) {
        std::erase_if(request.changed, [](std::string_view key) { return key == "Gold" || key == "Silver"; });
        return battle.quest ? Json{{"quest", {{"current", QuestForGame(request, battle)}}}} : Json();
    }
    request.changed.insert(request.changed.end(), {"Experience", "Gold", "Silver", "Fuel", "MaxFuel", "LastVisit", "Tanks",
                                                   "DoubleExpTanks", "Consumables", "LastLevelUpAward", "Quests", "Ads", "Notifications"});
    return battle.result;
}

// A game that was killed never reports the end of its battle. When its device starts again, the battle counts as left early, with what had
// been reported. Battles that another device may still be playing are skipped, and so are those that the game names: it has kept their last
// reports, and sends them soon.
void SettleAbandonedBattles(Request& request) {
    const std::string kept = request.form.Has("keptBattles") ? "," + request.form.Text("keptBattles", 200) + "," : "";
    for (Battle& battle : Battle::Unended(request.database, request.profile.id)) {
        if (kept.find("," + std::to_string(battle.id) + ",") != kept.npos || IsPlayedElsewhere(request, battle)) continue;
        request.database.ExpectWrite();
        EndBattle(request, battle, Json::object());
        battle.Store(request.database);
        LogEarlyEnd(request, battle, "its game has ended or lost the server", 0);
    }
}
