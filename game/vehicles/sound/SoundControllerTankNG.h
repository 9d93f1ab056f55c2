#pragma once

#include "engine/animation/Curve.h"
#include "game/vehicles/sound/SoundControllerTank.h"

class EngineSound;
class TankControllerNG;

// Any vehicle of Nortage: it revs the EngineSound on its object by speed and throttle.
class SoundControllerTankNG : public SoundControllerTank {
public:
    Curve enginePitch;  // under throttle, over the share of its top speed; a saw makes gears of it
    float idlePitch = 0.7f, fullAccelPitch = 1.4f, fullReversePitch = 1.2f;  // factors
    float rateOfPitchChange = 0.12f;                                         // at most, in a frame

    void WhenWoken() override;
    void EachFrame() override;

private:
    void Silence() override;
    void OnTankRespawned(int playerId);
    void RevEngine();
    Shared<AudioClip> SuperWeaponReloadingSound() const;

    Ref<TankControllerNG> tankController;
    Ref<EngineSound> engine;
};
