#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"

class BaseSprite;
class TiledSprite;

// The player's fuel as a row of cans: the full ones and the two of VIP players lie over a row of empty ones.
class FuelBarManager : public Component {
public:
    Ref<SceneObject> commonFuelCan, vipFuelCan, emptyFuelCan;  // each bears a TiledSprite
    float fuelCanHeight = 40, fuelCanWidth = 30;
    Colour vipFuelCanEnabledColor{1, 1, 1, 1}, vipFuelCanDisabledColor{1, 1, 1, 0.3f};  // Morkane's

    virtual std::vector<Ref<BaseSprite>> GetFuelBonusBars() const;  // the VIP cans, for the bank to make them blink
    void UpdateFuelCans();

    void WhenWoken() override;
    void WhenEnabled() override { UpdateFuelCans(); }

protected:
    virtual void Draw(int fuel, bool hasVipFuel);

private:
    void DrawRow(const Ref<TiledSprite>& row, int cans) const;
    void ShadeVipRow(bool isOwned) const;

    Ref<TiledSprite> vipFuelCanSprite, commonFuelCanSprite, emptyFuelCanSprite;
};
