#include "game/hud/voice/VoiceClip.h"

#include <random>

#include "engine/objects/Now.h"
#include "engine/sound/Sound.h"
#include "game/hud/cameras/BattleCamera.h"
#include "game/options/GameData.h"
#include "game/sound/AudioDispatcher.h"

// Has a random generator of its own, because a seeded battle must go the same way in every language and with the voice turned off.
static size_t PickVariant(size_t count) {
    static std::minstd_rand dice(std::random_device{}());
    return std::uniform_int_distribution<size_t>(0, count - 1)(dice);
}

bool VoiceClip::CheckPlaybackAvailability() {
    if (Now::time - lastPlayedTime < intervalLimitSeconds) return false;
    const bool isFirst = tries++ == 0;
    if (tries < triesLimit) return isFirst;
    tries = 0;
    return true;
}

void VoiceClip::Play(float volume) {
    if (variantSounds.empty()) return;
    currentSound = variantSounds[PickVariant(variantSounds.size())];
    if (GameData::IsHangarScene())
        AudioDispatcher::PlayClip(currentSound);
    else if (const auto camera = BattleCamera::Instance)
        AudioDispatcher::PlayClipAtPosition(currentSound, volume * DEFAULT_VOICE_VOLUME_RATIO, AudioDispatcher::Channel::Voice,
                                            &camera->object);
    else
        return;
    Sound::BringForward(currentSound);  // everything else is softer meanwhile
    lastPlayedTime = Now::time;
}

bool VoiceClip::IsPlaying() const {
    return AudioDispatcher::IsPlaying(currentSound);
}

void VoiceClip::Stop() const {
    AudioDispatcher::Stop(currentSound);
}
