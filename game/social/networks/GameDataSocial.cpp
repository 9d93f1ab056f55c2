#include "game/social/networks/GameDataSocial.h"

#include "game/link/requests/JsonPrefs.h"

void GameData::ReadSocialOptions(const JsonPrefs& options) {
    options.Read("GameData/fuelForInvite", fuelForInvite);
    options.Read("GameData/bonusForSocialActivity/enabled", isBonusForSocialActivityEnabled);
    awardForSocialActivity = options.ValuePrice("GameData/bonusForSocialActivity/price");
    socialActivationReward = options.ValuePrice("GameData/socialActivationReward");
    socialGroups = options.ValueObjectDict("SocialSettings/groups");
    vkImagesAchievements = options.ValueObjectDict("SocialSettings/vkImages/achievements");
    vkImagesLevels = options.ValueObjectList("SocialSettings/vkImages/levels");

    options.Read("Chat/minAccessLevel", chatMinAccessLevel);
    options.Read("Chat/minComplainLevel", chatMinComplainLevel);
    options.Read("Chat/isComplaintsEnabled", chatIsComplaintsEnabled);
    options.Read("Chat/moderatorAvailableBanTime", chatModeratorAvailableBanTime);
}
