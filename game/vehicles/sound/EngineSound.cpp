#include "game/vehicles/sound/EngineSound.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sound/AudioClip.h"

SCENE_CLASS(EngineSound, SoundControllerBase, clips, MinRpmTable, NormalRpmTable, MaxRpmTable, PitchingTable, MaxVolumeTable, RangeDivider,
            RPM)

void EngineSound::BeforeFirstFrame() {
    const size_t bands = std::min(
        {clips.size(), MinRpmTable.size(), NormalRpmTable.size(), MaxRpmTable.size(), PitchingTable.size(), MaxVolumeTable.size()});
    if (bands == 0) return;
    for (size_t band = 0; band < bands; ++band) SetAudioSource(clips[band], /*loop=*/true, 0);
    minRPM = NormalRpmTable.front();
    maxRPM = NormalRpmTable[bands - 1] - minRPM;
}

void EngineSound::Pitch(float value) {
    rpmQ = value;
    RPM = minRPM + InverseLerp(0.4f, 1.7f, value) * maxRPM;
}

void EngineSound::Play() {
    for (auto& recording : audioWrappers) recording->Play();
}

void EngineSound::EachFrame() {
    for (size_t band = 0; band < audioWrappers.size(); ++band) Mix(band, *audioWrappers[band]);
}

void EngineSound::Mix(size_t band, AudioWrapper& recording) const {
    const float min = MinRpmTable[band], normal = NormalRpmTable[band], max = MaxRpmTable[band];
    const float pitching = PitchingTable[band], volume = MaxVolumeTable[band];
    const bool isLast = band + 1 == audioWrappers.size();  // it never fades out, because no other takes over

    if (RPM < min) {
        recording.Volume(0);
    } else if (RPM < normal) {
        const float share = InverseLerp(min, normal, RPM);
        recording.Volume(share);
        recording.Pitch(1 - pitching * (1 - share));
    } else if (RPM <= max || isLast) {
        recording.Volume(volume);
        recording.Pitch(1 + pitching * InverseLerp(normal, max, RPM));
    } else {
        const float fading = (MaxRpmTable[band + 1] - max) / RangeDivider;
        recording.Volume(fading > 0 ? std::max(volume - (RPM - max) / fading, 0.f) : 0);
    }
}
