#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/sound/AudioSource.h"

// Plays music through all scenes: one of the scene's tracks after the other, by chance.
class MusicBox : public Component {
public:
    static constexpr float MUSIC_VOLUME_RATIO_MKN = 0.35f;

    std::string allTracksJson;  // {"0": {"1": ["calm"], "2": ["march", "storm"]}}: edition, map, its tracks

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
    bool isSounding = false;                         // a track is on its way to its end
    Routine loading;
    bool alreadyStarted = false;  // by the change to a hangar's scene
};
