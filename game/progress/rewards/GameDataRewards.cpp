#include "game/progress/rewards/GameDataRewards.h"

#include "game/link/requests/JsonPrefs.h"

template <class Record>
static std::vector<Record> ReadList(const Json& list) {
    std::vector<Record> records;
    for (const Json& one : list) records.emplace_back(one);
    return records;
}

void GameData::ReadRewards(const JsonPrefs& options) {
    options.Read("GameData/levelUpAwardCoeffSilver", levelUpAwardCoefficientSilver);
    options.Read("GameData/levelUpAwardCoeffGold", levelUpAwardCoefficientGold);

    if (options.Contains("DailyBattleBonus")) dailyBonusInfos = ReadList<DailyBonusInfo>(options.ValueObjectList("DailyBattleBonus/days"));
    if (options.Contains("WheelOfFortune")) roulettItems = ReadList<RoulettItemInfo>(options.ValueObjectList("WheelOfFortune/sectors"));
    options.Read("WheelOfFortune/attempts", roulettAttemptsCount);
}
