#include "game/social/networks/GameDataSocial.h"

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

    options.Read("HangarController/hideScoresTillLevel", hideScoresTillLevel);
    tournamentAwardsJSONPrefs = JsonPrefs(Json(options.ValueObjectDict("TournamentAwards")));
    weeklyTournamentEndTime = tournamentAwardsJSONPrefs.ValueLong("endTime");
    options.Read("ClanSettings/maxMembers", maxClanMembers);
}
