#include <climits>
#include <cmath>

#include "engine/math/Maths.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/texts/Localizer.h"
#include "game/options/JsonPrefs.h"

// The counters of one battle and of all battles. The game server knows them by these names, misspellings included.

namespace {
std::map<std::string, int> AllZero(const std::vector<std::string>& names) {
    std::map<std::string, int> counters;
    for (const std::string& name : names) counters[name] = 0;
    return counters;
}

// Those whose lifetime counter has the same name after "Total".
const std::vector<std::string> added = {"EarnedGold",
                                        "EarnedSilver",
                                        "EarnedExperience",
                                        "EarnedReloadSpeedBoosters",
                                        "EarnedMoveSpeedBoosters",
                                        "EarnedAttackBoosters",
                                        "EarnedHeals",
                                        "EarnedMines",
                                        "EarnedFuel",
                                        "Shoots",
                                        "Shoots_SACLOS",
                                        "Shoots_IRCM",
                                        "Shoots_ATGW",
                                        "Shoots_AGS",
                                        "Shoots_MachineGun",
                                        "Hits",
                                        "Hits_SACLOS",
                                        "Hits_ATGW",
                                        "Hits_AGS",
                                        "Hits_MachineGun",
                                        "GivenDamage_SACLOS",
                                        "GivenDamage_ATGW",
                                        "GivenDamage_AGS",
                                        "GivenDamage_MachineGun",
                                        "Deaths",
                                        "Frags",
                                        "Mileage",
                                        "PlayedTime"};
const char* const weapons[] = {"", "_SACLOS", "_ATGW", "_AGS", "_MachineGun"};  // the first is the ordinary gun
}

std::map<std::string, int>& BattleStatisticsManager::BattleStats() {
    static std::map<std::string, int> stats = [] {
        std::vector<std::string> names = added;
        names.insert(names.end(), {"GivenDamage", "EarnedMissiles", "MaxKillsInARowPerBattle", "RoomLevel", "MyPlayerId", "ProperEndBattle",
                                   "PhotonDisconnect", "ConnectionFailed", "TanksInRoomQuantity"});
        for (const std::string weapon : weapons)
            names.insert(names.end(), {"TakenHits" + weapon, "TakenDamage" + weapon, "Accuracy" + weapon});
        return AllZero(names);
    }();
    return stats;
}

std::map<std::string, int>& BattleStatisticsManager::OverallBattleStats() {
    static std::map<std::string, int> stats = [] {
        std::vector<std::string> names = {"TotalGivenDemage", "MaxKillsInARow", "BattlesCount"};
        for (const std::string& counter : added) names.push_back("Total" + counter);
        for (const std::string weapon : weapons) names.push_back("OverralAccuracy" + weapon);
        return AllZero(names);
    }();
    return stats;
}

void BattleStatisticsManager::ResetBattleStats() {
    for (auto& [name, value] : BattleStats()) value = 0;
}

static int DamageByAllWeapons() {
    int damage = 0;
    for (const std::string weapon : weapons) damage += BattleStatisticsManager::BattleStats()["GivenDamage" + weapon];
    return damage;
}

std::optional<int> BattleStatisticsManager::CountedForQuest(const std::string& counter) {
    if (counter == "GivenDamage") return DamageByAllWeapons();
    const auto found = BattleStats().find(counter);
    return found == BattleStats().end() ? std::nullopt : std::optional(found->second);
}

// A counter that has reached its limit stays there.
static void Add(int& total, int amount) {
    total = static_cast<int>(std::clamp<long long>(static_cast<long long>(total) + amount, INT_MIN, INT_MAX));
}

void BattleStatisticsManager::CalcOverallBattleStatistics() {
    auto &battle = BattleStats(), &overall = OverallBattleStats();
    for (const std::string& counter : added) Add(overall["Total" + counter], battle[counter]);
    Add(overall["TotalGivenDemage"], DamageByAllWeapons());
    for (const std::string weapon : weapons)
        overall["OverralAccuracy" + weapon] = CalcOverallAccuracy(overall["TotalShoots" + weapon], overall["TotalHits" + weapon]);
    overall["MaxKillsInARow"] = std::max(overall["MaxKillsInARow"], battle["MaxKillsInARowPerBattle"]);
    if (battle["ProperEndBattle"] == 1) Add(overall["BattlesCount"], 1);
}

int BattleStatisticsManager::CalcOverallAccuracy(int shoots, int hits) {
    return shoots <= 0 ? 0 : RoundToInt(static_cast<float>(hits) * 100 / static_cast<float>(shoots));
}

void BattleStatisticsManager::SetOverallBattleStatsDictionary(const std::string& overallBattleStatisticsJson) {
    if (overallBattleStatisticsJson.empty()) return;  // a new player's
    const JsonPrefs prefs(overallBattleStatisticsJson);
    const Json* stored = prefs.GetDataAsDictionary();
    if (!stored) return;
    auto& overall = OverallBattleStats();
    overall.clear();
    for (const auto& [name, value] : stored->items()) {
        const long long number = FromJson<long long>(value).value_or(0);
        if (number < INT_MIN || number > INT_MAX) DT::LogError("The Int64 value {0} is outside the range of the Int32 type.", number);
        // A number that is too small becomes the largest, too.
        overall[name] = number < INT_MIN || number > INT_MAX ? INT_MAX : static_cast<int>(number);
    }
}

std::string BattleStatisticsManager::GetOverallBattleStatStringSafely(const std::string& key) {
    const auto found = OverallBattleStats().find(key);
    if (found != OverallBattleStats().end()) return MiscTools::GetCultureSpecificFormatOfNumber(found->second);
    DT::LogWarning("Key \"{0}\" not found in OverallBattleStats.", key);
    return Localizer::GetText("NoData");
}
