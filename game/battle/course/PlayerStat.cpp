#include "game/battle/course/PlayerStat.h"

#include "game/battle/connection/RoomProperties.h"
#include "game/battle/course/BattleController.h"
#include "game/link/profile/AvatarOption.h"
#include "game/link/profile/ProfileInfo.h"

const std::map<std::string, int PlayerStat::*> PlayerStat::figures = {
    {KeyForScore, &PlayerStat::score}, {KeyForKills, &PlayerStat::kills}, {KeyForDeaths, &PlayerStat::deaths}};

PlayerStat::PlayerStat(int playerId, int teamId, int playerLevel, std::string playerName, std::string countryCode, bool vip, int profileId,
                       std::string clanName)
    : playerId(playerId),
      teamId(teamId),
      playerName(std::move(playerName)),
      clanName(std::move(clanName)),
      playerLevel(playerLevel),
      vip(vip),
      profileId(profileId),
      countryCode(std::move(countryCode)) {}

static const TankData* RecordOf(int playerId) {
    const auto found = BattleController::vehicleData.find(playerId);
    return found == BattleController::vehicleData.end() ? nullptr : &*found->second;
}

const std::string& PlayerStat::CountryCode() {
    if (const TankData* data = RecordOf(playerId)) countryCode = data->country;
    return countryCode;
}

// The local player's choice counts first: `showNothing` still shows their own flag, `showOnlyAvatars` doesn't.
bool PlayerStat::IsHidingFlag() {
    const auto option = static_cast<AvatarOption>(ProfileInfo::avatarOption);
    if (countryCode.empty()) return true;
    if (option == AvatarOption::showNothing && playerId != BattleController::MyPlayerId()) return true;
    if (option == AvatarOption::showOnlyAvatars) return true;
    if (const TankData* data = RecordOf(playerId)) hideMyFlag = data->hideMyFlag;
    return hideMyFlag;
}
