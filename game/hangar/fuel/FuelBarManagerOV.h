#pragma once

#include <string>

#include "game/hangar/fuel/FuelBarOfCans.h"

// Orvalis' fuel bar: a straight row of cans, each full, empty or, without VIP status, disabled.
class FuelBarManagerOV : public FuelBarOfCans {
public:
    float spaceBetweenCans = 0;
    std::string emptyCanSpriteName = "fuel_empty", filledCanSpriteName = "fuel_filled", disabledCanSpriteName = "fuel_disabled";

protected:
    void Place(Pose& can, int index) const override;
    void Draw(int fuel, bool hasVipFuel) override;
};
