#include "game/vehicles/sound/SoundControllerTankYS.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/tanks/TankControllerYS.h"

SCENE_CLASS(SoundControllerTankYS, SoundControllerTank)

namespace {
using AudioWrapper = SoundControllerBase::AudioWrapper;
constexpr float fadeInSpeed = 5, resumeSpeed = 2.5f, fadeOutSpeed = 1;  // full volumes a second

void FadeIn(AudioWrapper& sound) {
    if (sound.IsStopping()) sound.Resume(resumeSpeed);
    if (!sound.IsPlaying()) sound.Play(fadeInSpeed);
}

void FadeOut(AudioWrapper& sound) {
    if (sound.IsPlaying() && !sound.IsStopping() && !sound.IsStarting()) sound.Stop(fadeOutSpeed);
}

bool IsOffThrottle(EngineState state) {
    return state == EngineState::Idle || state == EngineState::ForwardBrake || state == EngineState::BackwardBrake;
}
}

void SoundControllerTankYS::WhenWoken() {
    SoundControllerTank::WhenWoken();
    tankController = object.Get<TankControllerYS>();
    Dispatcher::Subscribe(EventId::EngineStateChanged, this, &SoundControllerTankYS::OnEngineStateChanged);
    Dispatcher::Subscribe(EventId::VehicleRotationStateChanged, this, &SoundControllerTankYS::OnRotationStateChanged);
}

bool SoundControllerTankYS::IsAudible() const {
    return tankController->IsMain();
}

void SoundControllerTankYS::SetAudioSources() {
    idleAudio = SetAudioSource(tankController->idleSound, /*loop=*/true, IDLE_VOLUME);
    accelerationAudio = SetAudioSource(tankController->accelerationSound, /*loop=*/false, ACCELERATION_VOLUME);
    caterpillarAudio = SetAudioSource(tankController->trackSound, /*loop=*/true, CATERPILLAR_VOLUME);
    // Unlike the sound of driving forwards, this one doesn't loop, so it may end while the tank is still reversing.
    reverseAudio = SetAudioSource(tankController->reverseSound, /*loop=*/false, REVERSE_VOLUME);
    SoundControllerTank::SetAudioSources();
}

void SoundControllerTankYS::EachFrame() {
    if (!isAudioSourcesSet) return;

    // 1. After a short tap the tank stops before the sound of its tracks has faded in. No fade-out could begin then, so it begins here.
    if (currentEngineState == EngineState::Idle && currentRotationState == VehicleRotationState::Idle) FadeOutTracks();

    // 2. The tracks squeal a little higher in a bend.
    const float pitch = Lerp(DYNAMIC_ENGINE_PITCH_MIN_YS, DYNAMIC_ENGINE_PITCH_MAX_YS, std::abs(tankController->XAxisAcceleration()));
    caterpillarAudio->Pitch(pitch);
    reverseAudio->Pitch(pitch);
}

void SoundControllerTankYS::OnEngineStateChanged(const EngineChange& engine) {
    if (!Concerns(engine.playerId)) return;
    currentEngineState = engine.state;
    switch (currentEngineState) {
        case EngineState::ForwardAcceleration:
            return RevUp(*reverseAudio);
        case EngineState::BackwardAcceleration:
            return RevUp(*caterpillarAudio);
        case EngineState::Movement:
            return FadeIn(*caterpillarAudio);
        case EngineState::ReverseMovement:
            return FadeIn(*reverseAudio);
        default:
            if (!IsOffThrottle(currentEngineState)) return;
            if (currentRotationState == VehicleRotationState::Idle) FadeOutTracks();
            accelerationAudio->Stop();
            if (!idleAudio->IsPlaying()) idleAudio->Play();
    }
}

// Turning on the spot sounds like driving.
void SoundControllerTankYS::OnRotationStateChanged(const RotationChange& rotation) {
    if (!Concerns(rotation.playerId)) return;
    currentRotationState = rotation.state;
    if (currentRotationState == VehicleRotationState::Idle) {
        if (currentEngineState == EngineState::Idle) FadeOutTracks();
    } else if (currentRotationState != VehicleRotationState::None && IsOffThrottle(currentEngineState)) {
        FadeIn(*caterpillarAudio);
        // If the tank has just been reversing, that sound goes on, too.
        if (reverseAudio->IsStopping()) reverseAudio->Resume(resumeSpeed);
    }
}

void SoundControllerTankYS::RevUp(AudioWrapper& otherWay) {
    idleAudio->Stop();
    FadeOut(otherWay);
    accelerationAudio->Play();
}

void SoundControllerTankYS::FadeOutTracks() {
    FadeOut(*caterpillarAudio);
    FadeOut(*reverseAudio);
}
