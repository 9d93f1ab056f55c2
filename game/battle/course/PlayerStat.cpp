#include "game/battle/course/PlayerStat.h"

#include "game/battle/course/BattleController.h"
#include "game/link/profile/ProfileInfo.h"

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

bool PlayerStat::IsHidingFlag() {
    constexpr int showNothing = 2, showOnlyAvatars = 3;  // of the profile's option for what players see of others
    if (countryCode.empty()) return true;
    if (ProfileInfo::avatarOption == showNothing && playerId != BattleController::MyPlayerId()) return true;
    if (ProfileInfo::avatarOption == showOnlyAvatars) return true;
    if (const TankData* data = RecordOf(playerId)) hideMyFlag = data->hideMyFlag;
    return hideMyFlag;
}
