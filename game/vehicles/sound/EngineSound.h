#pragma once

#include "game/vehicles/sound/SoundControllerBase.h"

// An engine mixed from recordings at several speeds. Each fades in, keeps its volume and fades out over its own band of revolutions a
// minute, and its pitch rises through that band.
class EngineSound : public SoundControllerBase {
public:
    // An entry for each recording, the lowest first. Recordings that are missing in one of the tables aren't played.
    // Nortage's template gives the last two a smaller pitching.
    std::vector<Shared<AudioClip>> clips;
    std::vector<float> MinRpmTable{500, 750, 1120, 1669, 2224};        // where it begins to fade in
    std::vector<float> NormalRpmTable{720, 930, 1559, 2028, 2670};     // where it sounds as it was recorded
    std::vector<float> MaxRpmTable{920, 1360, 1829, 2474, 2943};       // where it begins to fade out
    std::vector<float> PitchingTable{0.12f, 0.11f, 0.1f, 0.8f, 0.6f};  // how far its pitch goes below and above 1
    std::vector<float> MaxVolumeTable{1, 1, 1, 1, 1};                  // what it keeps between the fades; it always fades in to 1
    float RangeDivider = 4;  // it fades out over 1 / RangeDivider of the way to the next one's MaxRpm
    float RPM = 550;

    float Pitch() const { return rpmQ; }
    void Pitch(float value);  // 0.4 is the first recording, 1.7 the last
    void Play();
    void Stop() { StopAll(); }
    bool IsPlaying() const { return !audioWrappers.empty() && audioWrappers.front()->IsPlaying(); }

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    void Mix(size_t band, AudioWrapper& recording) const;

    float rpmQ = 0;
    float minRPM = 0, maxRPM = 0;  // the first recording's, and by how much the last one's is higher
};
