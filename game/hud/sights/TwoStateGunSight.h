#pragma once

#include "game/hud/sights/GunSightBase.h"

// A sight that shows where the weapon points, and looks different while a vehicle is aimed at.
class TwoStateGunSight : public GunSightBase {
public:
    INNER_ENUM(States, Static, Target)

    States State() const { return state; }
    void State(States value);

    void WhenWoken() override;

protected:
    virtual void ShowState(States previous) = 0;

private:
    void OnTargetAimed(const AimedTarget& aiming);

    States state = States::Static;
};
