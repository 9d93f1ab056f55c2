#pragma once

#include <string>

#include "engine/base/Enum.h"
#include "game/link/profile/Price.h"

// Something to achieve within one battle.
struct Quest {
    INNER_ENUM(Type, Collect, Revenge, Mileage, MaxKillsInARowPerBattle)

    int id = 0;
    Type type = Type::Collect;
    ProfileInfo::Price Reward, VipReward;
    int progress = 0;
    bool isComplete = false;
    int CompleteCount = 0;                 // the amount required
    std::string BattleStatsDictionaryKey;  // the battle's counter that measures the progress
    std::string LocalizationKey;

    static Quest CreateFromDictionary(const Json& dict);  // throws std::invalid_argument for an unknown type

    std::string LocalizedDescription() const;
    ProfileInfo::Price CurReward() const;
    ProfileInfo::Price GetQuestReward(bool isVip) const { return isVip ? VipReward : Reward; }
    std::string ToString() const;

    bool CheckQuestComplete();  // by the current battle's counters; also sets isComplete

    // Spare: nothing calls these.
    std::string LocalizedReward() const { return Reward.LocalizedValue(); }
    std::string LocalizedVipReward() const { return VipReward.LocalizedValue(); }
};
