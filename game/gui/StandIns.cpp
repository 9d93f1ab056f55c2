// The sound dispatcher's own source replaces this.
#include "game/world/AudioDispatcher.h"

[[gnu::weak]] void AudioDispatcher::PlayClip(const Shared<AudioClip>&) {}
