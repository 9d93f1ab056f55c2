#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"

class BaseSprite;
class TiledSprite;

// Shows the player's fuel as a row of cans. The full cans and the two cans of VIP players are drawn over a row of empty ones.
class FuelBarManager : public Component {
public:
    Ref<SceneObject> commonFuelCan, vipFuelCan, emptyFuelCan;  // each has a TiledSprite
    float fuelCanHeight = 40, fuelCanWidth = 30;
    Colour vipFuelCanEnabledColor{1, 1, 1, 1}, vipFuelCanDisabledColor{1, 1, 1, 0.3f};

    virtual std::vector<Ref<BaseSprite>> GetFuelBonusBars() const;  // the VIP cans, which the bank makes blink
    void UpdateFuelCans();

    void WhenWoken() override;
    void WhenEnabled() override { UpdateFuelCans(); }

protected:
    virtual void Draw(int fuel, bool hasVipCans);

private:
    void DrawRow(const Ref<TiledSprite>& row, int cans) const;
    void ShadeVipRow(bool isOwned) const;

    Ref<TiledSprite> vipFuelCanSprite, commonFuelCanSprite, emptyFuelCanSprite;
};
