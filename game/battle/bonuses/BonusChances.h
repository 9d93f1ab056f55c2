#pragma once

// Weights of what a destroyed vehicle may drop.
struct BonusChances {
    int minPlayersForSpawn = 3;                // with fewer vehicles in the battle, no bonuses appear by themselves
    int goldChanceMin = 10, goldChance = 200;  // `goldChance` is for beginners; it falls with the attacker's level, down to the minimum
    int silverChance = 500, experienceChance = 600;
};
