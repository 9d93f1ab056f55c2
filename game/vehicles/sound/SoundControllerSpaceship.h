#pragma once

#include "game/vehicles/sound/SoundControllerBase.h"

class SpaceshipController;
struct AvailabilityChange;
struct Kill;

// The player's own spaceship: its engine follows its speed, and it clangs and scrapes on what it touches.
class SoundControllerSpaceship : public SoundControllerBase {
public:
    static constexpr double MIN_COLLISION_EXIT_SOUND_GAP = 0.5;  // seconds that it must have scraped along
    static constexpr float COLLISION_SENSITIVITY = 6;            // metres a second; slower touches are silent

    void WhenWoken() override;
    void EachFrame() override;
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactEnds(const Contact& contact) override;

private:
    void SetAudioSources();
    void SetEngineNoise(float load);  // 0 to 1
    void PlayCollisionSound(const std::vector<Shared<AudioClip>>& sounds);
    void OnTankJoinedBattle(int playerId);
    void OnTankKilled(const Kill& kill);
    void OnTankRespawned(int playerId);
    void OnTankAvailabilityChanged(const AvailabilityChange& change);

    Ref<SpaceshipController> spaceshipController;
    Shared<AudioWrapper> frictionAudio, engineAudio;  // none in other players' ships
    double lastCollisionEnterTime = 0;                // in game time
};
