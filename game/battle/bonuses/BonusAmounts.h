#pragma once

#include <map>

#include "game/foundation/tools/Json.h"
#include "rules/BonusType.h"

class JsonPrefs;

// The bonus for a destroyed vehicle is its armour, divided by one of these numbers. Which one depends on how many vehicle groups it is
// above its destroyer (`tankGroupDelta`), on whether a bot drove it, and on whether the bonus is given at once or dropped.
struct BonusAmounts {
    struct Divider {
        int experienceInstantPlayer = 1, experienceDropPlayer = 1;
        int experienceInstantBot = 1, experienceDropBot = 1;
        int silverPlayer = 1, silverBot = 1;

        float GetValue(BonusType type, bool forBot, bool instant) const;
    };

    BonusAmounts() = default;
    explicit BonusAmounts(const Json& amountDividers);

    Divider GetDivider(int tankGroupDelta) const;
    float GetDividerValue(int tankGroupDelta, BonusType type, bool forBot, bool instant) const;

    std::map<int, Divider> dividers;
    float minRandomCoefficient = 1, maxRandomCoefficient = 1;  // silver is multiplied by a random number between these
};

// Weights of what a destroyed vehicle may drop.
struct BonusChances {
    int minPlayersForSpawn = 3;                // with fewer vehicles in the battle, no bonuses appear by themselves
    int goldChanceMin = 10, goldChance = 200;  // gold gets rarer with the attacker's level, down to the minimum
    int silverChance = 500, experienceChance = 600;
};

namespace GameData {
inline BonusChances BonusChancesData;
inline BonusAmounts BonusAmountsData;

void ReadBonuses(const JsonPrefs& options);
}
