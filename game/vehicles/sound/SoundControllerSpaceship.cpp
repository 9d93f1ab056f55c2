#include "game/vehicles/sound/SoundControllerSpaceship.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Contact.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleEvents.h"
#include "game/vehicles/flying/SpaceshipController.h"

SCENE_CLASS(SoundControllerSpaceship, SoundControllerBase)

static constexpr float fadingSpeed = 1;  // full volumes a second

static Shared<AudioClip> OneOf(const std::vector<Shared<AudioClip>>& sounds) {
    return sounds.empty() ? nullptr : CollectionExtensions::GetRandomItem(sounds);
}

void SoundControllerSpaceship::WhenWoken() {
    SoundControllerBase::WhenWoken();
    spaceshipController = object.Get<SpaceshipController>();
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &SoundControllerSpaceship::OnTankJoinedBattle);
    Dispatcher::Subscribe(EventId::TankKilled, this, &SoundControllerSpaceship::OnTankKilled);
    Dispatcher::Subscribe(EventId::TankRespawned, this, &SoundControllerSpaceship::OnTankRespawned);
    Dispatcher::Subscribe(EventId::TankAvailabilityChanged, this, &SoundControllerSpaceship::OnTankAvailabilityChanged);
}

void SoundControllerSpaceship::SetAudioSources() {
    frictionAudio = SetAudioSource(OneOf(spaceshipController->frictionSounds), /*loop=*/true, COLLISION_VOLUME);
    engineAudio = SetAudioSource(spaceshipController->engineSound, /*loop=*/true, ENGINE_VOLUME);
}

// ---- The engine

void SoundControllerSpaceship::OnTankJoinedBattle(int playerId) {
    if (!engineAudio && VehicleEvents::IsAboutMain(playerId, spaceshipController)) SetAudioSources();
    OnTankRespawned(playerId);
}

void SoundControllerSpaceship::OnTankRespawned(int playerId) {
    if (!engineAudio || !VehicleEvents::IsAbout(playerId, spaceshipController)) return;
    if (engineAudio->IsStopping()) engineAudio->Resume(fadingSpeed);  // or it would fade out and stay silent for this whole life
    if (!engineAudio->IsPlaying()) engineAudio->Play();
}

void SoundControllerSpaceship::OnTankKilled(const Kill& kill) {
    if (VehicleEvents::IsAbout(kill.victimId, spaceshipController)) StopAll();
}

void SoundControllerSpaceship::OnTankAvailabilityChanged(const AvailabilityChange& change) {
    if (!VehicleEvents::IsAbout(change.playerId, spaceshipController) || spaceshipController->IsAvailable()) return;
    for (auto& wrapper : audioWrappers)
        if (wrapper->IsPlaying()) wrapper->Stop(fadingSpeed);
}

void SoundControllerSpaceship::EachFrame() {
    if (engineAudio && spaceshipController->IsAvailable()) SetEngineNoise(spaceshipController->AccelerationProgress());
}

void SoundControllerSpaceship::SetEngineNoise(float load) {
    const SpaceshipController& ship = *spaceshipController;
    engineAudio->Pitch(Lerp(ship.minEnginePitch, ship.maxEnginePitch, load));
    if (!engineAudio->IsStarting()) engineAudio->Volume(Lerp(ship.minEngineVolume, ship.maxEngineVolume, load));
}

// ---- Collisions

void SoundControllerSpaceship::WhenContactBegins(const Contact& contact) {
    if (!frictionAudio || contact.relativeVelocity.Length() < COLLISION_SENSITIVITY) return;
    lastCollisionEnterTime = Now::time;
    const SpaceshipController& ship = *spaceshipController;
    PlayCollisionSound(ship.OthersLayerMask() & Layers::Bit(contact.layer) ? ship.shipCollisionSounds : ship.defaultCollisionEnterSounds);
    if (!frictionAudio->IsPlaying()) frictionAudio->Play();
}

void SoundControllerSpaceship::WhenContactEnds(const Contact&) {
    if (!frictionAudio) return;
    if (Now::time - lastCollisionEnterTime > MIN_COLLISION_EXIT_SOUND_GAP)
        PlayCollisionSound(spaceshipController->defaultCollisionExitSounds);
    frictionAudio->Stop();
}

void SoundControllerSpaceship::PlayCollisionSound(const std::vector<Shared<AudioClip>>& sounds) {
    if (const auto sound = OneOf(sounds); sound && !AudioDispatcher::IsPlaying(sound))
        AudioDispatcher::PlayClipAtPosition(sound, object.Position(), COLLISION_VOLUME);
}
