#pragma once

// Weights of what a destroyed vehicle may drop.
struct BonusChances {
    int minPlayersForSpawn = 3;  // fewest vehicles in the battle for bonuses to appear
    int goldChanceMin = 10, goldChance = 200;
    int silverChance = 500, experienceChance = 600;
};
