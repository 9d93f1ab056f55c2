#pragma once

#include <optional>

#include "game/link/profile/Price.h"
#include "game/link/requests/JsonPrefs.h"

// What the game server configures about social networks, invitations, the chat, leaderboards and clans. If it names no price for a reward,
// there is no reward.
namespace GameData {
inline int fuelForInvite = 10;                        // cans
inline bool isBonusForSocialActivityEnabled = false;  // each hangar then looks for new activities to report
// Rewards for joining the game's group in a network (spare: nothing shows it), and for linking an account.
inline std::optional<ProfileInfo::Price> awardForSocialActivity = ProfileInfo::Price::Gold(50);
inline std::optional<ProfileInfo::Price> socialActivationReward = ProfileInfo::Price::Gold(7);
// The ids of the game's groups by network ("fb", "vk", "ok"), and VK's ids of the pictures for posts.
inline Json socialGroups, vkImagesAchievements, vkImagesLevels;

inline int chatMinAccessLevel = 3, chatMinComplainLevel = 9;  // levels from which players may write, and complain about others
inline bool chatIsComplaintsEnabled = true;
inline int chatModeratorAvailableBanTime = 3600;  // how many seconds a moderator's ban lasts

inline int hideScoresTillLevel = 15;  // up to this level, the leaderboard box is closed at first
inline JsonPrefs tournamentAwardsJSONPrefs;
inline long long weeklyTournamentEndTime = 0;  // Unix seconds
inline int maxClanMembers = 10;

void ReadSocialOptions(const JsonPrefs& options);
}
