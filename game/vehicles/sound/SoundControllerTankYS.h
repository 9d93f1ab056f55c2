#pragma once

#include "game/vehicles/gear/EngineState.h"
#include "game/vehicles/sound/SoundControllerTank.h"

class TankControllerYS;
struct EngineChange;
struct RotationChange;

// Sounds of the player's own tank in Yselle. Its states decide when it idles, revs up and rattles on its tracks.
class SoundControllerTankYS : public SoundControllerTank {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    bool IsAudible() const override;
    void SetAudioSources() override;
    void OnEngineStateChanged(const EngineChange& engine);
    void OnRotationStateChanged(const RotationChange& rotation);
    void RevUp(AudioWrapper& otherWay);
    void FadeOutTracks();

    Ref<TankControllerYS> tankController;
    Shared<AudioWrapper> idleAudio, accelerationAudio, caterpillarAudio, reverseAudio;
    EngineState currentEngineState = EngineState::None;
    VehicleRotationState currentRotationState = VehicleRotationState::None;
};
