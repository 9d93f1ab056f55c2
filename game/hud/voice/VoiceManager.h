#pragma once

#include <map>
#include <vector>

#include "game/hud/voice/VoiceClip.h"
#include "game/link/texts/Localizer.h"

struct VoiceLocale {
    Localizer::LocalizationLanguage language{};
    std::vector<VoiceClip> clips;
};

// Plays one line at a time. Only a line of at least the same priority may interrupt another. The VoiceSwitcher brings it into the scene;
// without it, all requests are dropped.
class VoiceManager : public Component {
public:
    static inline Ref<VoiceManager> instance;

    std::vector<VoiceLocale> locales;

    static void Play(VoiceEventKey eventKey, float volume = 1);
    static bool IsSaying(VoiceEventKey eventKey);

    void WhenWoken() override;

private:
    VoiceClip* FindClip(VoiceEventKey eventKey);  // in the profile's language or, without one, the device's

    // Both point into `locales`.
    VoiceClip* previousClip = nullptr;
    std::map<Localizer::LocalizationLanguage, std::map<VoiceEventKey, VoiceClip*>> clips;
};
