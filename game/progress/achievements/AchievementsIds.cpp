#include "game/progress/achievements/AchievementsIds.h"

#include <map>

#include "engine/content/Resources.h"
#include "engine/device/Device.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Json.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

namespace AchievementsIds {
namespace {
bool isInited = false;
std::map<std::string, Id> storeIdToEnum, enumStringToEnum;

// The id of an achievement, or of the "leaderboard", in this edition's game service; none if the table lacks it.
std::optional<std::string> IdOf(const std::string& name) {
    static const Json data = Json::parse(Resources::Read("Common/AchievementsIds", "json").value_or("{}"), nullptr,
                                         /*allow_exceptions=*/true, /*ignore_comments=*/true);
    if (CurrentPlayService() != PlayServiceType::GooglePlay) return {};
    const Json::json_pointer place(Format("/{0}/{1}/0", GameData::CurInterface(), name));  // the second id is for Game Centers
    if (!data.contains(place)) return {};
    return data[place].get<std::string>();
}

bool LookUp(const std::map<std::string, Id>& map, const std::string& key, Id& id, const char* complaint) {
    const auto found = map.find(key);
    if (found == map.end()) {
        DT::LogError(complaint, key);
        return false;
    }
    id = found->second;
    return true;
}
}

// No edition runs on devices with a Game Center.
PlayServiceType CurrentPlayService() {
    if (Device::Platform() == Device::RuntimePlatform::WebPlayer) return PlayServiceType::SocialNetworks;
    const bool hasIt = Device::Platform() == Device::RuntimePlatform::Android && !GameData::IsGame(otherStores);
    return hasIt ? PlayServiceType::GooglePlay : PlayServiceType::Disabled;
}

void Init() {
    if (isInited) return;
    std::map<std::string, Id> byStoreId, byName;
    for (const EnumEntry& entry : EnumEntries(Id{})) {
        const std::string name(entry.name);
        const auto storeId = IdOf(name);
        if (!storeId) return DT::LogError("!!! YOU MUST DEFINE ACHIEVEMENTS IDs !!!");
        byStoreId[*storeId] = byName[name] = static_cast<Id>(entry.value);
    }
    storeIdToEnum = std::move(byStoreId);
    enumStringToEnum = std::move(byName);
    isInited = true;
}

bool GetAchievementIdFromStoreId(const std::string& storeId, Id& id) {
    return LookUp(storeIdToEnum, storeId, id, "!!! storeIdToEnum doesn't contain key {0} !!!");
}

bool GetAchieveIdFromEnumString(const std::string& name, Id& id) {
    return LookUp(enumStringToEnum, name, id, "!!! enumStringToEnum not contains key {0} !!!");
}

std::string GetLeaderboardId() {
    const auto id = IdOf("leaderboard");
    if (!id) DT::LogError("!!! YOU MUST DEFINE LEADERBOARD ID !!!");
    return id.value_or("");
}

std::string GetAchievementIdFromDataDic(Id id) {
    return IdOf(ToString(id)).value();
}
}
