#pragma once

// Weights of what a destroyed vehicle may drop.
struct BonusChances {
    int minPlayersForSpawn = 3;                // fewest vehicles in the battle for which bonuses appear by themselves
    int goldChanceMin = 10, goldChance = 200;  // the second for a beginner; it falls with the attacker's level, down to the first
    int silverChance = 500, experienceChance = 600;
};
