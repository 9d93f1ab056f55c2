#include "game/hud/voice/VoiceManager.h"

#include "engine/data/SceneClass.h"
#include "engine/sound/AudioClip.h"
#include "game/battle/course/BattleController.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_RECORD(VoiceClip, eventKey, variantSounds, intervalLimitSeconds, triesLimit, priority)
SCENE_RECORD(VoiceLocale, language, clips)
SCENE_CLASS(VoiceManager, Component, locales)

void VoiceManager::WhenWoken() {
    instance = this;
    for (VoiceLocale& locale : locales)
        for (VoiceClip& clip : locale.clips) clips[locale.language][clip.eventKey] = &clip;
}

VoiceClip* VoiceManager::FindClip(VoiceEventKey eventKey) {
    const int ofProfile = ProfileInfo::languageIndex;
    const auto& lines = clips[ofProfile > 0 ? static_cast<Localizer::LocalizationLanguage>(ofProfile) : Localizer::Language()];
    const auto found = lines.find(eventKey);
    return found == lines.end() ? nullptr : found->second;
}

void VoiceManager::Play(VoiceEventKey eventKey, float volume) {
    // 1. In battle the voice belongs to the player's vehicle. While that is crashing, nothing else matters.
    if (BattleController::Instance) {
        const auto vehicle = BattleController::MyVehicle();
        if (!vehicle || (vehicle->IsCrashing() && eventKey != VoiceEventKey::Crashing)) return;
    }

    // 2. The line's own rules, such as its triesLimit. They count this request even if the line then has to give way.
    VoiceClip* clip = instance ? instance->FindClip(eventKey) : nullptr;
    if (!clip || !clip->CheckPlaybackAvailability()) return;

    // 3. One line at a time.
    if (const VoiceClip* previous = instance->previousClip; previous && previous->IsPlaying()) {
        if (previous->priority > clip->priority) return;
        previous->Stop();
    }
    clip->Play(volume);
    instance->previousClip = clip;
}

bool VoiceManager::IsSaying(VoiceEventKey eventKey) {
    const VoiceClip* clip = instance ? instance->previousClip : nullptr;
    return clip && clip->eventKey == eventKey && clip->IsPlaying();
}
