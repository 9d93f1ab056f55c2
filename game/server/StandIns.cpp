#include "game/server/StandIns.h"

#include "game/foundation/Json.h"
#include "game/server/ProfileOperations.h"

namespace StandIns {
Event<> OnLastInviteChanged;

std::vector<std::pair<std::string, std::string>> GetAuthParams() {
    return {};
}
bool HasAvailableSocialServices() {
    return false;
}

bool ServiceHasAds() {
    return false;
}

std::map<std::string, int>& OverallBattleStats() {
    static std::map<std::string, int> stats{{"BattlesCount", 0}};
    return stats;
}

void SetOverallBattleStatsDictionary(const std::string& overallBattleStatisticsJson) try {
    const Json read = ParseJson(overallBattleStatisticsJson);
    if (!read.is_object()) return;
    OverallBattleStats().clear();
    for (const auto& [name, count] : read.items()) OverallBattleStats()[name] = FromJson<int>(count).value_or(0);
} catch (const std::exception&) {
    // A fresh profile has an empty text.
}
}

Ref<HangarVehicle> ProfileInfo::InstalledHangarVehicle() {
    return {};
}
