#pragma once

#include "game/shop/fuel/FuelBarManager.h"

// Base of the fuel bars with a sprite for each can. `emptyFuelCan` is the first can, and the others are copies of it.
class FuelBarOfCans : public FuelBarManager {
public:
    std::vector<Ref<BaseSprite>> ExtraFuelBars;  // the last two, the VIP cans

    std::vector<Ref<BaseSprite>> GetFuelBonusBars() const override { return ExtraFuelBars; }
    void WhenWoken() override;

protected:
    virtual void Place(Pose& can, int index) const = 0;  // `can` starts with the pose of the first one

    std::vector<Ref<BaseSprite>> fuelBars;
};
