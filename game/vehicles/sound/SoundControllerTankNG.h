#pragma once

#include "engine/animation/Curve.h"
#include "game/vehicles/sound/SoundControllerTank.h"

class EngineSound;
class TankControllerNG;

// Sounds of any vehicle in Nortage. Revs the EngineSound on the same object by speed and throttle.
class SoundControllerTankNG : public SoundControllerTank {
public:
    Curve enginePitch;  // under throttle, by the share of its top speed; a sawtooth sounds like gears
    float idlePitch = 0.7f, fullAccelPitch = 1.4f, fullReversePitch = 1.2f;  // multiply the pitch
    float rateOfPitchChange = 0.12f;                                         // at most, in a frame

    void WhenWoken() override;
    void EachFrame() override;

private:
    void RevEngine();
    Shared<AudioClip> SuperWeaponReloadingSound() const;

    Ref<TankControllerNG> tankController;
    Ref<EngineSound> engine;
};
