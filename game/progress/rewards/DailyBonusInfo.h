#pragma once

#include "game/progress/rewards/Entity.h"

// One day of the daily bonus.
struct DailyBonusInfo {
    DailyBonusInfo() = default;
    explicit DailyBonusInfo(const Json& dict);

    int day = 0;  // from 1
    Bravik::BgType bgType = Bravik::BgType::none;
    Bravik::Entity entity;
};
