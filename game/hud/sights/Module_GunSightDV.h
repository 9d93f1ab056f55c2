#pragma once

#include "game/hud/sights/ScaledGunSight.h"

// A sight with a single mark. In zoom the mark has another picture, whose size doesn't depend on the distance.
class Module_GunSightDV : public ScaledGunSight {
public:
    INNER_ENUM(States, Standart, Zoomed)

    Ref<BaseSprite> targetGunSight;

    States State() const { return state; }
    void State(States value);

    void WhenWoken() override;

protected:
    Ref<BaseSprite> Mark() const override { return targetGunSight; }
    void ScaleMark(float distance) override;

private:
    void OnZoomStateChanged(bool isZoomed);

    States state = States::Standart;
};
