#include "engine/sound/AudioListener.h"

#include "engine/data/SceneClass.h"
#include "engine/sound/LowPassFilter.h"

SCENE_CLASS(AudioListener, Component)
SCENE_CLASS(LowPassFilter, Component, cutoffFrequency)  // LowPassFilter has no .cpp of its own

Ref<AudioListener> AudioListener::current;
