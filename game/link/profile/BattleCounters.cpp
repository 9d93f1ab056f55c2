#include "game/link/profile/BattleCounters.h"

#include <climits>
#include <cmath>

#include "engine/math/Maths.h"
#include "game/foundation/tools/DT.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"

// The counters of one battle and of all battles. Players' profiles store the latter by name, misspellings included.

using enum BattleCounter;

namespace {
// The counters that are added up over all battles, each under its name with "Total" before it. GivenDamage, the gun's damage, isn't among
// them: profiles have only a total for all weapons instead, which is misspelt "TotalGivenDemage".
std::vector<BattleCounter> Added() {
    std::vector<BattleCounter> added({EarnedGold, EarnedSilver, EarnedExperience, EarnedReloadSpeedBoosters, EarnedMoveSpeedBoosters,
                                      EarnedAttackBoosters, EarnedHeals, EarnedMines, EarnedFuel, Shoots_IRCM, Deaths, Frags, Mileage,
                                      PlayedTime});
    for (const CountedWeapon weapon : countedWeapons) {
        added.insert(added.end(), {OfWeapon(Shoots, weapon), OfWeapon(Hits, weapon)});
        if (weapon != CountedWeapon::Gun) added.push_back(OfWeapon(GivenDamage, weapon));
    }
    return added;
}

std::string Total(BattleCounter counter) {
    return "Total" + ToString(counter);
}

std::string TotalAccuracy(CountedWeapon weapon) {
    return "Overral" + ToString(OfWeapon(Accuracy, weapon));
}
}

std::map<BattleCounter, int>& BattleCounters::BattleStats() {
    static std::map<BattleCounter, int> stats;
    return stats;
}

std::map<std::string, int>& BattleCounters::OverallBattleStats() {
    static std::map<std::string, int> stats = [] {
        std::map<std::string, int> zeros = {{"TotalGivenDemage", 0}, {"MaxKillsInARow", 0}, {"BattlesCount", 0}};
        for (const BattleCounter counter : Added()) zeros[Total(counter)] = 0;
        for (const CountedWeapon weapon : countedWeapons) zeros[TotalAccuracy(weapon)] = 0;
        return zeros;
    }();
    return stats;
}

void BattleCounters::ResetBattleStats() {
    BattleStats().clear();
    MyVehicleRank = noRank;
}

static int DamageByAllWeapons() {
    int damage = 0;
    for (const CountedWeapon weapon : countedWeapons) damage += BattleCounters::BattleStats()[OfWeapon(GivenDamage, weapon)];
    return damage;
}

std::optional<int> BattleCounters::CountedForQuest(const std::string& name) {
    const auto counter = FromString<BattleCounter>(name);
    if (!counter) return {};
    return counter == GivenDamage ? DamageByAllWeapons() : BattleStats()[*counter];
}

// A counter that has reached its limit stays there.
static void Add(int& total, int amount) {
    total = int(std::clamp<long long>(static_cast<long long>(total) + amount, INT_MIN, INT_MAX));
}

void BattleCounters::CalcOverallBattleStatistics() {
    auto& battle = BattleStats();
    auto& overall = OverallBattleStats();
    for (const BattleCounter counter : Added()) Add(overall[Total(counter)], battle[counter]);
    Add(overall["TotalGivenDemage"], DamageByAllWeapons());
    for (const CountedWeapon weapon : countedWeapons)
        overall[TotalAccuracy(weapon)] =
            CalcOverallAccuracy(overall[Total(OfWeapon(Shoots, weapon))], overall[Total(OfWeapon(Hits, weapon))]);
    overall["MaxKillsInARow"] = std::max(overall["MaxKillsInARow"], battle[MaxKillsInARowPerBattle]);
    if (battle[ProperEndBattle] == 1) Add(overall["BattlesCount"], 1);
}

int BattleCounters::CalcOverallAccuracy(int shoots, int hits) {
    return shoots <= 0 ? 0 : RoundToInt(float(hits) * 100 / float(shoots));
}

void BattleCounters::SetOverallBattleStatsDictionary(const std::string& overallBattleStatisticsJson) {
    if (overallBattleStatisticsJson.empty()) return;  // new players have none
    const JsonPrefs prefs(overallBattleStatisticsJson);
    const Json* stored = prefs.GetDataAsDictionary();
    if (!stored) return;
    auto& overall = OverallBattleStats();
    overall.clear();
    for (const auto& [name, value] : stored->items()) {
        const long long number = FromJson<long long>(value).value_or(0);
        if (number < INT_MIN || number > INT_MAX) DT::LogError("The Int64 value {0} is outside the range of the Int32 type.", number);
        // A number that is too small becomes the largest, too.
        overall[name] = number < INT_MIN || number > INT_MAX ? INT_MAX : int(number);
    }
}

std::string BattleCounters::GetOverallBattleStatStringSafely(const std::string& key) {
    const auto found = OverallBattleStats().find(key);
    if (found != OverallBattleStats().end()) return MiscTools::GetCultureSpecificFormatOfNumber(found->second);
    DT::LogWarning("Key \"{0}\" not found in OverallBattleStats.", key);
    return Localizer::GetText("NoData");
}
