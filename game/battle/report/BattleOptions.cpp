#include "game/battle/report/BattleOptions.h"

#include "game/link/requests/JsonPrefs.h"

Http::BonusDispatcher Http::BonusDispatcher::FromPrefs(const JsonPrefs& prefs) {
    BonusDispatcher options;
    prefs.Read("bonusesInRoom", options.bonusesInRoom);
    prefs.Read("bonusRefreshInterval", options.bonusRefreshInterval);
    prefs.Read("healthBonusChance", options.healthBonusChance);
    prefs.Read("fuelBonusChance", options.fuelBonusChance);
    prefs.Read("attackBonusChance", options.attackBonusChance);
    prefs.Read("reloadBonusChance", options.reloadBonusChance);
    prefs.Read("speedupBonusChance", options.speedupBonusChance);
    prefs.Read("landmineBonusChance", options.landmineBonusChance);
    prefs.Read("missileBonusChance", options.missileBonusChance);
    return options;
}
