#include "game/link/profile/GameDataProfile.h"

#include "game/link/requests/JsonPrefs.h"

void GameData::ReadProfileOptions(const JsonPrefs& options) {
    if (options.Contains("HangarController")) refuellingTime = options.ValueInt("HangarController/refuellingTime");  // 0 if missing
    options.Read("GameData/playerSandboxLevel", playerSandboxLevel);
    options.Read("GameData/isFreeSandboxRespawn", isFreeSandboxRespawn);
    options.Read("GameData/countryFlagsIsOn", countryFlagsIsOn);
    changeNickPrice = options.ValuePrice("GameData/changeNickPrice");
}
