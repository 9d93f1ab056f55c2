#pragma once

#include <string>

#include "game/shop/fuel/FuelBarOfCans.h"

// Orvalis' fuel bar: a straight row of cans, each full or empty. The extra cans are disabled for players who have no room for them
// (ProfileInfo::HasRoomForExtraCans).
class FuelBarManagerOV : public FuelBarOfCans {
public:
    float spaceBetweenCans = 0;
    std::string emptyCanSpriteName = "fuel_empty", filledCanSpriteName = "fuel_filled", disabledCanSpriteName = "fuel_disabled";

protected:
    void Place(Pose& can, int index) const override;
    void Draw(int fuel, bool hasVipCans) override;
};
