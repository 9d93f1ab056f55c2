#include "game/link/profile/GameDataProfile.h"

#include "game/link/requests/JsonPrefs.h"

void GameData::ReadProfileOptions(const JsonPrefs& options) {
    if (options.Contains("HangarController")) refuellingTime = options.ValueInt("HangarController/refuellingTime");
    options.Read("GameData/playerSandboxLevel", playerSandboxLevel);
    options.Read("GameData/isFreeSandboxRespawn", isFreeSandboxRespawn);
    options.Read("GameData/countryFlagsIsOn", countryFlagsIsOn);
    changeNickPrice = options.ValuePrice("GameData/changeNickPrice");
}
