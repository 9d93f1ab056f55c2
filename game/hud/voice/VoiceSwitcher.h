#pragma once

#include <string>
#include <vector>

#include "game/link/texts/Localizer.h"

// Keeps the VoiceManager for the current scene, edition and language. There is none if the player wants no voice or the language has none.
class VoiceSwitcher : public Component {
public:
    static constexpr const char* BUNDLE_NAME = "voices";

    static Task<bool> AvailabilityChecking();  // whether the current language has a voice; the bundle is examined only once
    static bool IsCurrentLanguageAvailable();  // false until the bundle has been examined

    void WhenWoken() override;

private:
    void UpdateVoiceManager();
    Routine VoiceManagerLoading();
    static std::string TemplateName();
    static Task<> ExamineBundle();

    static std::vector<Localizer::LocalizationLanguage> availableLanguages;
    static inline bool isAvailabilityCached = false;
    static Task<> examination;  // all callers wait for the same one

    Routine voiceManagerLoadingTask;  // ends with the switcher, so that no voice comes into the next scene
};
