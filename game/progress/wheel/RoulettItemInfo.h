#pragma once

#include "game/progress/rewards/Entity.h"

// One sector of the fortune wheel.
struct RoulettItemInfo {
    RoulettItemInfo() = default;
    explicit RoulettItemInfo(const Json& dict);

    int sector = 0;  // from 1
    Bravik::BgType bgType = Bravik::BgType::none;
    Bravik::Entity entity;

    int SectorIndex() const { return sector - 1; }
};
