#pragma once

#include <algorithm>
#include <cmath>

// Rules that the game shows in advance and the game server applies, written once for both. If you change a number, remember the games that
// are already installed: they go on showing the old one.
namespace GameRules {
// Level 2 begins at 500 experience, the next ones at 914, 1500, 2328, 3500...: each takes about 1.4 times as much as the one before.
// ProfileInfo::ExperienceForLevel is the inverse.
constexpr int highestLevel = 50;
inline int LevelForExperience(double experience) {  // may be 0 or above `highestLevel`; callers limit it
    return int(2 * (std::log2(std::max(experience + 500, 1.0) / 1000) + 1));
}

// Cans of fuel that a player can have. VIP players can have the most, and so can owners of this vehicle, which comes with a pack of gold.
constexpr int fuelCans = 10, mostFuelCans = 12;
constexpr int vehicleWithMostFuel = 6;

// Gold.
constexpr int priceOfRefill = 3;
constexpr int rewardForAllQuests = 3, vipRewardForAllQuests = 10;
constexpr int fullPot = 90;  // of a gold rush

// Single precision decides the rounding: 100 minus 33 percent is 66.
inline int Discounted(double price, int percent) {
    return int((float(percent) / -100 + 1) * float(price));
}

constexpr int longestNickname = 14, longestChatMessage = 150;  // characters
constexpr int secondsOnline = 300;                             // for which a player counts as online after the last request
}
