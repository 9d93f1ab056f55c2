#pragma once

#include "game/vehicles/sound/SoundControllerBase.h"

class SpaceshipController;
struct AvailabilityChange;
struct Kill;

// Sounds of the player's own spaceship: an engine that follows its speed, and clanging and scraping on whatever it touches.
class SoundControllerSpaceship : public SoundControllerBase {
public:
    static constexpr double MIN_COLLISION_EXIT_SOUND_GAP = 0.5;  // seconds of scraping, after which its end is heard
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
    Shared<AudioWrapper> frictionAudio, engineAudio;  // null in other players' ships
    double lastCollisionEnterTime = 0;                // in game time
};
