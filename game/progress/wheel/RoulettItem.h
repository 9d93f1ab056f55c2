#pragma once

#include "game/progress/rewards/PrizeTile.h"
#include "game/progress/wheel/RoulettItemInfo.h"

// A sector of the wheel. Its object is at the hub, rotated into place.
class RoulettItem : public PrizeTile {
public:
    static constexpr int sectors = 6;
    static constexpr float sectorAngle = 360.f / sectors;

    std::vector<Ref<SceneObject>> objectsToRotateWhenRoulettRotates;  // so that they stay upright

    RoulettItemInfo Data;
    // AngleOffset is the wheel's angle while the pointer is on this sector, and CirclePos this sector's angle on the wheel.
    float AngleOffset() const { return float(Data.SectorIndex()) * sectorAngle; }
    float CirclePos() const { return 360 - AngleOffset(); }

    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return std::to_string(Data.sector); }
    void UpdateElements() override;
    void EachFrameLate() override;
};
