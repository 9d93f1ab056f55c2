#include "game/sound/AudioObstacleCutoff.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"

SCENE_CLASS(AudioObstacleCutoff, Component, speed, minFrequency)

void AudioObstacleCutoff::WhenWoken() {
    source = object.Get<AudioSource>();
    filter = object.Get<LowPassFilter>();
    if (!filter) filter = object.Add<LowPassFilter>();
    filter->cutoffFrequency = INITIAL_FREQUENCY;
}

void AudioObstacleCutoff::EachFrame() {
    const auto camera = Camera::Main();
    if (!camera || !source->IsPlaying()) return;

    static const uint32_t layerMask = Layers::Mask({"Default", "Terrain"});
    const bool overlapped = bool(Physics::Line(object.Position(), camera->object.Position(), layerMask, Physics::Triggers::Ignored));
    const float wanted = overlapped ? minFrequency : INITIAL_FREQUENCY;
    if (source->clip && source->clip->Length() < INSTANT_CUTOFF_CLIP_LENGTH)
        filter->cutoffFrequency = wanted;
    else
        filter->cutoffFrequency = MoveTowards(filter->cutoffFrequency, wanted, speed * INITIAL_FREQUENCY * Now::frameTime);
}
