#include "servers/gameserver/catalogue/Rules.h"

#include <algorithm>

#include "rules/Tutorials.h"

// The battle's rules, under the game's own keys. If a key is left out, the game keeps its default.
struct NumberRule {
    const char* key;
    double least, most;
    bool whole = false;
};

static const NumberRule battleNumbers[] = {
    {"maxPlayers", 2, 20, true},
    {"respawnTime", 0, 120, true},
    {"minPlayersForBattleStart", 1, 20, true},
    {"maxInactivityTime", 10, 3600},
    {"maxPing", 50, 10000, true},
    {"maxMasterPing", 50, 10000, true},
    {"battleRoomLifetime", 0.1, 60},
    {"prolongTimeAddition", 10, 3600},
    {"prolongTimeShow", 0, 3600},
    {"goldRushMinTime", 0, 3600},
    {"reconnectTimeout", 1, 600},
    {"critDamageRatio", 0.1, 10},
    {"normDamageRatio", 0.1, 10},
    {"pingDetectionPeriod", 1, 120},
    {"pingDetectionInterval", 0.1, 10},
    {"shellHitSyncInterval", 0.05, 2},
    {"speedRatio", 1, 50},
    {"odometerRatio", 0.01, 100},
};
static const char* const battleFlags[] = {"isProlongTimeEnabled", "isGoldRushEnabled", "isReconnectEnabled",
                                          "isConsumableEnabled",  "countryFlagsIsOn",  "divideMobilePlayers"};

static const NumberRule dropNumbers[] = {
    {"minPlayersForBonusesSpawn", 1, 20, true},
    {"goldChance", 0, 1e6, true},
    {"goldChanceMin", 0, 1e6, true},
    {"silverChance", 0, 1e6, true},
    {"experienceChance", 0, 1e6, true},
    {"silverRandCoeffMin", 0.01, 100},
    {"silverRandCoeffMax", 0.01, 100},
};

// Bonuses on the map: how many, how often, and the weight of each kind.
static const NumberRule mapBonusNumbers[] = {
    {"bonusesInRoom", 0, 15, true},       {"bonusRefreshInterval", 3, 3600},     {"healthBonusChance", 0, 1e6, true},
    {"fuelBonusChance", 0, 1e6, true},    {"attackBonusChance", 0, 1e6, true},   {"reloadBonusChance", 0, 1e6, true},
    {"speedupBonusChance", 0, 1e6, true}, {"landmineBonusChance", 0, 1e6, true}, {"missileBonusChance", 0, 1e6, true},
};

static void CopyNumber(const Section& from, const NumberRule& rule, Json& to) {
    if (!from.Has(rule.key)) return;
    if (rule.whole)
        to[rule.key] = from.Int(rule.key, int(rule.least), int(rule.most));
    else
        to[rule.key] = from.Number(rule.key, rule.least, rule.most);
}

static Earnings ReadEarnings(const Section& section) {
    Earnings earnings;
    earnings.silverForKill = section.Int("silverForKill", 0, 1000000);
    earnings.silverForPlace = section.Numbers("silverForPlace", 0, 1e6);
    earnings.experienceForBattle = section.Int("experienceForBattle", 0, 1000000, 0);
    earnings.experienceForDamage = section.Number("experienceForDamage", 0, 1000, 0);
    earnings.silverForDamage = section.Number("silverForDamage", 0, 1000, 0);
    earnings.vipSilver = section.Number("vipSilver", 1, 10);
    earnings.vipExperience = section.Number("vipExperience", 1, 10);
    earnings.wayToTakePart = section.Int("wayToTakePart", 0, 1000000, 0);
    earnings.silverPerMinute = section.Number("silverPerMinute", 0, 1e6, 0);
    earnings.experiencePerMinute = section.Number("experiencePerMinute", 0, 1e6, 0);
    earnings.goldPerMinute = section.Number("goldPerMinute", 0, 1e6);
    earnings.mostADay = {section.Int("silverPerDay", 0, 100000000, 0), section.Int("goldPerDay", 0, 1000000, 200),
                         section.Int("experiencePerDay", 0, 100000000, 0)};
    earnings.longestBattle = section.Number("longestBattle", 1, 600);
    earnings.firstBattleExperience = section.Number("firstBattleExperience", 1, 10, 1);
    section.NothingElse();
    return earnings;
}

Rules ReadRules(const Section& file, const Section& earningsFile) {
    Rules rules;

    // 1. New players.
    Section newPlayer = file.Part("newPlayer");
    rules.gold = newPlayer.Int("gold", 0, 1000000);
    rules.silver = newPlayer.Int("silver", 0, 100000000);
    rules.experience = newPlayer.Int("experience", 0, 1000000000, 0);
    const int tutorials = int(EnumEntries(Tutorials{}).size());
    rules.tutorialsDone = newPlayer.Int("tutorialsDone", 0, tutorials, tutorials);
    if (newPlayer.Has("consumables")) {
        for (auto& gift : newPlayer.List("consumables")) {
            rules.firstConsumables.push_back({gift.Int("id", 1, 1000000), gift.Int("amount", 1, 100000)});
            gift.NothingElse();
        }
    }
    newPlayer.NothingElse();

    // 2. The hangar.
    rules.refuellingTime = file.Int("refuellingTime", 1, 86400);
    rules.fuelForInvite = file.Int("fuelForInvite", 1, 100, 10);
    rules.nicknameChange = file.PriceOf("nicknameChange");
    rules.oldOdometerPoint = file.Int("oldOdometerPoint", 1, 1000, 1);  // metres; only to upgrade an old database

    // 3. The battle.
    Section battle = file.Part("battle");
    rules.options["PhotonSettings"] = {{"allowBackgroundConnection", battle.Flag("allowBackgroundConnection", false)}};
    CopyNumber(battle, {"backgroundTimeout", 0, 600}, rules.options["PhotonSettings"]);
    Json& game = rules.options["GameData"] = Json::object();
    for (auto& rule : battleNumbers) CopyNumber(battle, rule, game);
    for (auto* flag : battleFlags)
        if (battle.Has(flag)) game[flag] = battle.Flag(flag, false);
    // The server uses these, too, so the game always gets them.
    game["battleDuration"] = rules.battleDuration = battle.Number("battleDuration", 30, 3600, rules.battleDuration);
    game["hastenPrice"] = rules.hastenPrice = battle.Int("hastenPrice", 0, 1000, rules.hastenPrice);
    game["playerSandboxLevel"] = rules.sandboxLevel = battle.Int("playerSandboxLevel", 0, 50, rules.sandboxLevel);
    game["isFreeSandboxRespawn"] = rules.freeSandboxRespawn = battle.Flag("isFreeSandboxRespawn", rules.freeSandboxRespawn);
    Section modes = battle.Part("gameModes");
    for (auto* mode : {"Deathmatch", "Team"}) game["gameModes"][mode] = modes.Flag(mode, false);
    modes.NothingElse();
    battle.NothingElse();

    // 4. What destroyed vehicles leave behind: their armour, divided by these numbers. They depend on how many groups higher the victim is.
    Section drops = earningsFile.Part("drops");
    Json& sent = rules.options["BonusesData"] = Json::object();
    for (auto& rule : dropNumbers) CopyNumber(drops, rule, sent);
    sent["amountDividers"] = Json::array();
    std::vector<int> deltas;
    for (auto& divider : drops.List("dividers")) {
        Json amounts;
        int delta = amounts["tankGroupDelta"] = divider.Int("higher", -20, 20);
        if (std::ranges::count(deltas, delta)) divider.Fail("higher", "stands twice in this list");
        deltas.push_back(delta);
        for (auto* key : {"expInstantPlayer", "expDropPlayer", "expInstantBot", "expDropBot", "silverPlayer", "silverBot"})
            amounts[key] = divider.Int(key, 1, 1000000);
        divider.NothingElse();
        sent["amountDividers"].push_back(amounts);
    }
    drops.NothingElse();

    // 5. Bonuses on the map.
    Section mapBonuses = file.Part("mapBonuses");
    rules.mapBonuses = Json::object();
    for (auto& rule : mapBonusNumbers) CopyNumber(mapBonuses, rule, rules.mapBonuses);
    mapBonuses.NothingElse();

    rules.earnings = ReadEarnings(earningsFile.Part("earnings"));
    earningsFile.NothingElse();
    file.NothingElse();
    return rules;
}

std::vector<MapEntry> ReadMaps(const Section& file) {
    std::vector<MapEntry> maps;
    for (auto& section : file.List("maps")) {
        MapEntry map;
        map.id = section.Int("id", 1, 1000000);
        section.Text("scene");  // only for people who read the file: the game finds its scene by the id
        map.level = section.Int("level", 1, 50);
        map.fuel = section.Int("fuel", 0, 10);
        map.tutorial = section.Flag("tutorial", false);
        map.comingSoon = section.Flag("comingSoon", false);
        bool isReleased = section.Flag("released", true) || map.comingSoon;
        section.NothingElse();
        for (auto& other : maps)
            if (other.id == map.id) section.Fail("id", "stands twice in this list");
        if (isReleased) maps.push_back(map);
    }
    if (std::ranges::none_of(maps, [](auto& map) { return map.level == 1 && map.id != randomMap && !map.comingSoon; }))
        file.Fail("maps", "must have a released one from level 1 on");
    file.NothingElse();
    return maps;
}

Json ReadMatchmaking(const Section& file) {
    // Rooms, by how many groups they are above the player's vehicle, from -2 to 2.
    static const char* const rooms[] = {"beforeLastRoomChance", "lastRoomChance", "normalRoomChance", "nextRoomChance",
                                        "afterNextRoomChance"};
    static const char* const botRooms[] = {"BeforeLastRoomChance", "LastRoomChance", "NormalRoomChance", "NextRoomChance",
                                           "AfterNextRoomChance"};

    std::vector<Json> rules;
    for (auto& section : file.List("rules")) {
        Json rule;
        rule["battlesLimit"] = section.Int("battlesBelow", 1, 2000000000);
        auto chances = section.Ints("rooms", 0, 1000000);
        if (chances.size() != 5) section.Fail("rooms", "must have five numbers");
        for (int i = 0; i < 5; i++) rule[rooms[i]] = chances[i];
        for (auto* bot : {"target", "fighter", "agressor"}) {
            auto bots = section.Ints(bot, 0, 1000000);
            if (bots.size() != 5) section.Fail(bot, "must have five numbers");
            // The game counts the groups the other way round here: from the room to the vehicle.
            for (int i = 0; i < 5; i++) rule[std::string(bot) + "Bot" + botRooms[4 - i]] = bots[i];
        }
        section.NothingElse();
        rules.push_back(rule);
    }
    if (rules.empty()) file.Fail("rules", "must have at least one");
    // The game takes the first rule that fits, and an update may put a host's own rule before one for fewer battles.
    std::ranges::stable_sort(rules, {}, [](const Json& rule) { return rule["battlesLimit"].get<int>(); });
    Json countries = file.Has("specialCountries") ? Json(file.Texts("specialCountries")) : Json::array();
    file.NothingElse();
    return {{"rules", rules}, {"specialCountries", countries}};
}

static int ReadBotCount(const Section& file, const char* key, std::vector<std::string>& doubts) {
    constexpr int most = 9;  // the game has physics layers for so many
    const int wanted = file.Int(key, 0, 20);
    if (wanted > most) doubts.push_back(file.Tell(key, "is more than a battle can have, so there are " + std::to_string(most)));
    return std::min(wanted, most);
}

Json ReadBots(const Section& file, std::vector<Json>& names, std::vector<std::string>& doubts) {
    Json settings;
    settings["isBotsEnabled"] = file.Flag("enabled", true);
    settings["minBotCount"] = ReadBotCount(file, "atStart", doubts);
    settings["maxBotCount"] = ReadBotCount(file, "most", doubts);
    settings["botLifetime"] = file.Int("lifetime", 1, 100000);
    auto delay = file.Ints("secondsBetween", 0, 1000);
    if (delay.size() != 2 || delay[0] > delay[1]) file.Fail("secondsBetween", "must be two numbers, the smaller one first");
    settings["minBotEngageDelay"] = delay[0];
    settings["maxBotEngageDelay"] = delay[1];
    settings["targetHumanChance"] = file.Int("targetHumanChance", 0, 100);
    for (auto& section : file.List("names")) {
        names.push_back({{"name", section.Text("name")}, {"countryCode", section.Text("country")}});
        section.NothingElse();
    }
    file.NothingElse();
    return settings;
}
