#include "game/progress/achievements/AchievementRecord.h"

#include <array>
#include <string_view>

#include "engine/device/Device.h"
#include "game/battle/report/BattleStatisticsManager.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/Edition.h"

namespace AchievementRecord {
namespace {
using AchievementsIds::Id;
using enum AchievementsIds::Id;

struct Tier {
    Id id;
    int threshold;
};
using Ladder = std::array<Tier, 3>;  // highest first

// Each lifetime statistic, with the achievements that it earns and the values that they need.
constexpr std::pair<const char*, Ladder> statisticLadders[] = {
    {"MaxKillsInARow", {{{Terminator, 4}, {Killer, 3}, {Shredder, 2}}}},
    {"TotalMileage", {{{Wanderer, 1'000'000}, {Travelers, 100'000}, {Scout, 10'000}}}},  // metres
    {"BattlesCount", {{{ProfessionalTanker, 1000}, {ExperiencedTanker, 100}, {NewbieTankMan, 10}}}},
    {"TotalPlayedTime", {{{Colonel, 360'000}, {Sergeant, 36'000}, {Ordinary, 3600}}}},  // seconds
};
constexpr Ladder daysInARowLadder = {{{Fans, 50}, {Admirer, 30}, {Gambler, 10}}};  // these stay when the streak breaks
constexpr int firstLevel = int(ReachedLevel2), lastLevel = int(ReachedLevel36);    // an id's value is its level

Json& Record() {
    return ProfileInfo::savedAchievements;
}

template <class Test>
std::vector<std::string> NamesWhere(Test test) {
    std::vector<std::string> names;
    for (const auto& entry : Record().items())
        if (test(entry.key())) names.push_back(entry.key());
    return names;
}

std::optional<int> Lifetime(const char* statistic) {
    const auto& all = BattleStatisticsManager::OverallBattleStats();
    const auto found = all.find(statistic);
    if (found == all.end()) return {};
    // Faster vehicles have to go farther for the same achievement.
    return found->second / (statistic == std::string_view("TotalMileage") ? Edition::Current().battle.mileageRatio : 1);
}

void AddAchievment(Id id) {
    if (!Record().contains(ToString(id))) Confirm(ToString(id), false);
}

void AddReached(const Ladder& ladder, int value) {
    for (const Tier& tier : ladder)
        if (value >= tier.threshold) AddAchievment(tier.id);
}

bool IsUnearned(const std::string& name) {
    Id id;
    // On a social network's page, AchievementsIds::Init fails. This lookup then finds no name, unlike Named, so all achievements stay.
    if (!AchievementsIds::GetAchieveIdFromEnumString(name, id)) return false;
    if (int(id) <= lastLevel) return ProfileInfo::Level() < int(id);
    for (const auto& [statistic, ladder] : statisticLadders)
        for (const Tier& tier : ladder)
            if (tier.id == id) return Lifetime(statistic).value_or(tier.threshold) < tier.threshold;  // unknown: it stays
    return false;
}

void DeleteUnearnedAchievements() {
    for (const std::string& name : NamesWhere(IsUnearned)) Record().erase(name);
}

void CheckSurvivorAchievment() {
    auto& lastBattle = BattleStatisticsManager::BattleStats();
    if (lastBattle[BattleCounter::ProperEndBattle] == 1 && BattleStatisticsManager::isRoomFull && lastBattle[BattleCounter::Deaths] == 0)
        AddAchievment(Survivor);
}

void CheckReachedLevelAchievement() {
    if (ProfileInfo::Level() > lastLevel) return;  // players above these levels only keep what they have earned
    for (int level = firstLevel; level <= ProfileInfo::Level(); ++level) AddAchievment(static_cast<Id>(level));
}
}

void CheckForDeadAchievementIds() {
    for (const std::string& name : NamesWhere([](const std::string& name) { return !Named(name); })) Record().erase(name);
}

void CheckForCompletedAchievements() {
    DeleteUnearnedAchievements();
    CheckSurvivorAchievment();
    for (const auto& [statistic, ladder] : statisticLadders)
        if (const auto value = Lifetime(statistic)) AddReached(ladder, *value);
    AddReached(daysInARowLadder, ProfileInfo::daysInARow);
    CheckReachedLevelAchievement();
}

std::optional<Id> Named(const std::string& name) {
    const auto id = FromString<Id>(name);
    return id && ToString(*id) == name ? id : std::nullopt;
}

std::optional<bool> IsConfirmed(const std::string& name) {
    if (!Record().contains(name)) return {};
    return FromJson<bool>(Record()[name]).value_or(false);
}

void Confirm(const std::string& name, bool isConfirmed) {
    Record()[name] = isConfirmed;
    if (Device::DebugBuild()) DT::Log("ProfileInfo.savedAchievements[{0}] = {1};", name, isConfirmed ? "true" : "false");
}

std::vector<std::string> Unconfirmed() {
    return NamesWhere([](const std::string& name) { return IsConfirmed(name) == false; });
}
}
