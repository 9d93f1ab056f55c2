// What the interface framework calls and others are just writing. Their bodies replace these.
#include "engine/sprites/FontData.h"
#include "game/gui/LabelLocalizationAgent.h"
#include "game/hangar/HangarController.h"
#include "game/server/Localizer.h"
#include "game/server/Price.h"
#include "game/startup/MessageBox.h"
#include "game/world/AudioDispatcher.h"

[[gnu::weak]] void AudioDispatcher::PlayClip(const Shared<AudioClip>&) {}
[[gnu::weak]] bool MessageBox::IsShown() {
    return false;
}

[[gnu::weak]] void HangarController::PlaySound(const Shared<AudioClip>&) {}
void HangarController::WhenWoken() {}
void HangarController::BeforeFirstFrame() {}
void HangarController::EachFrame() {}
void HangarController::WhenDestroyed() {}

[[gnu::weak]] void Localizer::AddLabelAgent(const Ref<LabelLocalizationAgent>&) {}
[[gnu::weak]] void Localizer::RemoveLabelAgent(const Ref<LabelLocalizationAgent>&) {}
[[gnu::weak]] Localizer::LocalizationLanguage Localizer::Language() {
    return LocalizationLanguage::English;
}
[[gnu::weak]] Shared<FontData> Localizer::CurrentFontData() {
    return {};
}

[[gnu::weak]] std::string ProfileInfo::Price::SpriteName() const {
    return currency == PriceCurrency::Gold ? "gold" : "silver";
}
