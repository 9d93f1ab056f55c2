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
    float AngleOffset() const { return static_cast<float>(Data.SectorIndex()) * sectorAngle; }  // the wheel's when it's under the pointer
    float CirclePos() const { return 360 - AngleOffset(); }                                     // its own angle on the wheel

    void Initialize(const std::vector<std::any>& parameters) override;
    std::string GetUniqId() const override { return std::to_string(Data.sector); }
    void UpdateElements() override;
    void EachFrameLate() override;
};
