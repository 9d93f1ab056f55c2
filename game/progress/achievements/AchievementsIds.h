#pragma once

#include <string>

#include "engine/base/Enum.h"

// The achievements, and the ids under which the game services know them. Each edition has its own:
// resources/Common/AchievementsIds.json.
namespace AchievementsIds {
ENUM(PlayServiceType, Disabled, GooglePlay, IOSGameCenter, MACGameCenter, SocialNetworks)

// The names are kept in profiles and are parts of text keys. A level's achievement has the level as its value.
ENUM(Id, ReachedLevel2 = 2, ReachedLevel3, ReachedLevel4, ReachedLevel5, ReachedLevel6, ReachedLevel7, ReachedLevel8, ReachedLevel9,
     ReachedLevel10, ReachedLevel11, ReachedLevel12, ReachedLevel13, ReachedLevel14, ReachedLevel15, ReachedLevel16, ReachedLevel17,
     ReachedLevel18, ReachedLevel19, ReachedLevel20, ReachedLevel21, ReachedLevel22, ReachedLevel23, ReachedLevel24, ReachedLevel25,
     ReachedLevel26, ReachedLevel27, ReachedLevel28, ReachedLevel29, ReachedLevel30, ReachedLevel31, ReachedLevel32, ReachedLevel33,
     ReachedLevel34, ReachedLevel35, ReachedLevel36, NewbieTankMan, ExperiencedTanker, ProfessionalTanker, Shredder, Killer, Terminator,
     Ordinary, Sergeant, Colonel, Gambler, Admirer, Fans, Scout, Travelers, Wanderer, Survivor)

PlayServiceType CurrentPlayService();
void Init();  // of the lookups by text; it fails, and may be called again, where this edition and service have no ids

// False, logged, and `id` unchanged, for a text that is unknown.
bool GetAchievementIdFromStoreId(const std::string& storeId, Id& id);
bool GetAchieveIdFromEnumString(const std::string& name, Id& id);

std::string GetLeaderboardId();
std::string GetAchievementIdFromDataDic(Id id);  // the service's id of one that a lookup has given
}
