#pragma once

#include <string>
#include <vector>

#include "game/link/texts/Localizer.h"

// Keeps in its scene the VoiceManager that fits scene, edition and language; none when the player wants no voice, or his
// language has none.
class VoiceSwitcher : public Component {
public:
    static constexpr const char* BUNDLE_NAME = "voices";

    static Task<bool> AvailabilityChecking();  // has the current language a voice? The bundle is examined once
    static bool IsCurrentLanguageAvailable();  // no, until it is examined

    void WhenWoken() override;

private:
    void UpdateVoiceManager();
    Routine VoiceManagerLoading();
    static std::string TemplateName();
    static Task<> ExamineBundle();

    static std::vector<Localizer::LocalizationLanguage> availableLanguages;
    static inline bool isAvailabilityCached = false;
    static Task<> examination;  // all who ask meanwhile wait for this one

    Routine voiceManagerLoadingTask;  // ends with the switcher, so that no voice comes into the next scene
};
