#include "game/progress/rewards/GameDataRewards.h"

template <class Record>
static std::vector<Record> ReadList(const Json& list) {
    std::vector<Record> records;
    for (const Json& one : list) records.emplace_back(one);
    return records;
}

void GameData::ReadRewards(const JsonPrefs& options) {
    options.Read("HangarController/hideScoresTillLevel", hideScoresTillLevel);
    options.Read("GameData/levelUpAwardCoeffSilver", levelUpAwardCoefficientSilver);
    options.Read("GameData/levelUpAwardCoeffGold", levelUpAwardCoefficientGold);

    if (options.Contains("DailyBattleBonus")) dailyBonusInfos = ReadList<DailyBonusInfo>(options.ValueObjectList("DailyBattleBonus/days"));
    if (options.Contains("WheelOfFortune")) roulettItems = ReadList<RoulettItemInfo>(options.ValueObjectList("WheelOfFortune/sectors"));
    options.Read("WheelOfFortune/attempts", roulettAttemptsCount);

    tournamentAwardsJSONPrefs = JsonPrefs(Json(options.ValueObjectDict("TournamentAwards")));
    weeklyTournamentEndTime = tournamentAwardsJSONPrefs.ValueLong("endTime");
    options.Read("ClanSettings/maxMembers", maxClanMembers);
}
