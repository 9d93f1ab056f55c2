#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/sound/AudioSource.h"

namespace DeviceSettings {
float MusicVolume();
void MusicVolume(float value);
void LoadVolumes();  // applies the stored values again, which undoes what the player only tried out
}

// Plays music in all scenes: the scene's tracks one after another, at random.
class MusicBox : public Component {
public:
    std::string allTracksJson;  // {"0": {"1": ["calm"], "2": ["march", "storm"]}}: the edition's number, the map's (MapId), its tracks
    float volumeRatio = 1;      // of the volume that the player sets

    static Ref<MusicBox> Instance() { return instance; }

    static void Volume(float value);  // 0 stops the music, anything else also starts it

    static void Play();  // starts the current track if it isn't playing; called when the player's vehicle enters a battle
    static void Stop();  // until the next scene; called when a battle is left

    void WhenWoken() override;
    void EachFrame() override;

    // Spare: nothing calls this.
    static float Volume();

private:
    void DeserializeAllTracks();
    void OnActiveSceneChanged();
    void OnAfterHangarInit();
    void StartMusicLoading();
    void PickTrack();
    Routine LoadMusicAsset(std::string currentTrackName);
    std::vector<std::string> LoadMusic() const;

    static inline Ref<MusicBox> instance;

    std::map<int, std::map<int, std::vector<std::string>>> allTracks;
    Ref<AudioSource> audioSource;
    std::vector<std::string> currentSceneMusic;
    std::string previousInHangar, previousInBattle;  // tracks
    bool isSounding = false;                         // a track has started and hasn't ended yet
    Routine loading;
    bool alreadyStarted = false;  // OnActiveSceneChanged has started the hangar's music
};
