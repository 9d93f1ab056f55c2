#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/sound/AudioSource.h"

namespace DeviceSettings {
float MusicVolume();
void MusicVolume(float value);
void LoadVolumes();  // the last stored values, which undoes what was only tried out
}

// Plays music in all scenes: the scene's tracks one after another, at random.
class MusicBox : public Component {
public:
    std::string allTracksJson;  // {"0": {"1": ["calm"], "2": ["march", "storm"]}}: the edition's number, the map's (MapId), its tracks
    float volumeRatio = 1;      // of the volume that the player sets

    static Ref<MusicBox> Instance() { return instance; }

    static float Volume();
    static void Volume(float value);  // 0 stops it

    static void Play();  // from its start
    static void Stop();  // until the next scene

    void WhenWoken() override;
    void EachFrame() override;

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
