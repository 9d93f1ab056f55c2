#pragma once

#include "game/vehicles/effects/CrashableVehicleBase.h"

class Animation;

// A spaceship's wreck breaks up where the ship was, for as long as its animation plays.
class CrashableVehicleSpaceship : public CrashableVehicleBase {
public:
    Ref<Animation> animation;

    void EachFrame() override;

private:
    void Crash() override;
    void Restore() override;

    bool isCrashStarted = false;
};
