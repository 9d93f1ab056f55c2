#pragma once

class JsonPrefs;

namespace Http {
// Which bonuses a room gets, and how many. The chances are weights.
struct BonusDispatcher {
    int bonusesInRoom = 4;
    float bonusRefreshInterval = 60;  // seconds
    int healthBonusChance = 10, fuelBonusChance = 10, attackBonusChance = 0, reloadBonusChance = 0, speedupBonusChance = 0,
        landmineBonusChance = 0, missileBonusChance = 0;

    static BonusDispatcher FromPrefs(const JsonPrefs& prefs);
};

// What the game server sets for one battle.
struct BattleOptions {
    bool loaded = false;  // spare: nothing reads it
    BonusDispatcher bonusDispatcher;
};
}
