#include "game/hud/voice/VoiceSwitcher.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/hud/voice/VoiceManager.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"

SCENE_CLASS(VoiceSwitcher, Component)

using ContentBundles::ContentBundleManager;
using Language = Localizer::LocalizationLanguage;

std::vector<Language> VoiceSwitcher::availableLanguages;
Task<> VoiceSwitcher::examination;

void VoiceSwitcher::WhenWoken() {
    Dispatcher::Subscribe({EventId::SettingsSubmited, EventId::BattleSettingsSubmited, EventId::OnLanguageChange}, this,
                          &VoiceSwitcher::UpdateVoiceManager);
    UpdateVoiceManager();
}

void VoiceSwitcher::UpdateVoiceManager() {
    // A version that is too old to play gets no profile, so its voice speaks the device's language.
    const bool knowsLanguage = ProfileInfo::languageIndex > 0 || ProfileInfo::importantUpdate;
    if (!knowsLanguage || Scenes::ActiveName() == ToString(MapId::LoadingScene)) return;
    voiceManagerLoadingTask.Stop();
    voiceManagerLoadingTask = Run(VoiceManagerLoading());
}

Routine VoiceSwitcher::VoiceManagerLoading() {
    // 1. Remove the old voice, and its sounds with it.
    co_await Until{&Localizer::Loaded};
    for (const auto& manager : Scenes::FindAll<VoiceManager>()) manager->object.Destroy();
    co_await NextFrame;

    // 2. Is a new one wanted and available?
    const bool available = co_await AvailabilityChecking();
    if (ProfileInfo::isVoiceDisabled || !available) co_return;

    // 3. Create it. The template isn't kept, because it would hold this language's sounds for good.
    const std::string name = TemplateName();
    const auto found = co_await ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle(BUNDLE_NAME), name);
    if (!found) co_return DT::LogError("Can't instantiate VoiceManager template from bundle 'voices' with name '{0}'!", name);
    found->Copy();
    found->Destroy();

    // 4. The update was demanded before there was a voice to announce it.
    if (ProfileInfo::importantUpdate) VoiceManager::Play(VoiceEventKey::UpdateGameRequired);
}

std::string VoiceSwitcher::TemplateName() {
    const std::string scene = GameData::IsHangarScene() ? "Hangar" : ProfileInfo::IsBattleTutorial() ? "BattleTutorial" : "Battle";
    return Format("VoiceManager{0}{1}_{2}", scene, GameData::InterfaceShortName(), ToString(Localizer::Language()));
}

bool VoiceSwitcher::IsCurrentLanguageAvailable() {
    return !availableLanguages.empty() && std::ranges::count(availableLanguages, Localizer::Language()) > 0;
}

Task<bool> VoiceSwitcher::AvailabilityChecking() {
    if (!ContentBundleManager::ContentBundleManifestObject) co_return false;  // too early to tell
    if (!std::exchange(isAvailabilityCached, true)) examination = ExamineBundle();
    if (examination.Running()) co_await examination;
    co_return IsCurrentLanguageAvailable();
}

// The names of the templates contain their languages, so no template is loaded. After a failure there are no voices.
Task<> VoiceSwitcher::ExamineBundle() {
    const std::string bundle = co_await ContentBundleManager::LoadContentBundle(HelpTools::GameBundle(BUNDLE_NAME));
    if (bundle.empty()) co_return;
    std::vector<Language> languages;
    for (const std::string& name : Assets::Names(bundle, "template")) {
        const auto language = FromString<Language>(name.substr(name.rfind('_') + 1));
        if (!language) co_return DT::LogError("The name of the voice template '{0}' doesn't end in a language", name);
        languages.push_back(*language);
    }
    availableLanguages = std::move(languages);
}
