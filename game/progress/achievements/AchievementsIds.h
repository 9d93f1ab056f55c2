#pragma once

#include <string>

#include "engine/base/Enum.h"

// The achievements, and their ids in the game services. Each edition has its own ids, in resources/Common/AchievementsIds.json.
namespace AchievementsIds {
ENUM(PlayServiceType, Disabled, GooglePlay, IOSGameCenter, MACGameCenter, SocialNetworks)

// Profiles store these names, and text keys contain them. The value of a level's achievement is that level.
ENUM(Id, ReachedLevel2 = 2, ReachedLevel3, ReachedLevel4, ReachedLevel5, ReachedLevel6, ReachedLevel7, ReachedLevel8, ReachedLevel9,
     ReachedLevel10, ReachedLevel11, ReachedLevel12, ReachedLevel13, ReachedLevel14, ReachedLevel15, ReachedLevel16, ReachedLevel17,
     ReachedLevel18, ReachedLevel19, ReachedLevel20, ReachedLevel21, ReachedLevel22, ReachedLevel23, ReachedLevel24, ReachedLevel25,
     ReachedLevel26, ReachedLevel27, ReachedLevel28, ReachedLevel29, ReachedLevel30, ReachedLevel31, ReachedLevel32, ReachedLevel33,
     ReachedLevel34, ReachedLevel35, ReachedLevel36, NewbieTankMan, ExperiencedTanker, ProfessionalTanker, Shredder, Killer, Terminator,
     Ordinary, Sergeant, Colonel, Gambler, Admirer, Fans, Scout, Travelers, Wanderer, Survivor)

PlayServiceType CurrentPlayService();
void Init();  // prepares the lookups by text; fails if this edition has no ids for the service, and may then be called again

// For an unknown text, these log an error, leave `id` unchanged and return false.
bool GetAchievementIdFromStoreId(const std::string& storeId, Id& id);
bool GetAchieveIdFromEnumString(const std::string& name, Id& id);

std::string GetLeaderboardId();
std::string GetAchievementIdFromDataDic(Id id);  // the service's id; throws if there is none
}
