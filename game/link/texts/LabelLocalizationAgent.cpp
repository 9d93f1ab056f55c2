#include "game/link/texts/LabelLocalizationAgent.h"

#include <regex>

#include "engine/base/LetterCase.h"
#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/TextInput.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(LabelLocalizationAgent, Component, key, ignoreParameters, formating)

void LabelLocalizationAgent::WhenWoken() {
    textMesh = object.Get<TextMesh>();
    textInput = object.Get<TextInput>();
    if (!textMesh && !textInput) return Destroy();
    Localizer::AddLabelAgent(this);
    if (Localizer::Loaded()) LocalizeLabel();
}

void LabelLocalizationAgent::WhenDestroyed() {
    Localizer::RemoveLabelAgent(this);
}

void LabelLocalizationAgent::Key(const std::string& newKey) {
    key = newKey;
    LocalizeLabel();
}

void LabelLocalizationAgent::Parameter(const std::string& text) {
    if (parameter.SetAndCheckValueUpdated(text)) LocalizeLabel();
}

void LabelLocalizationAgent::LocalizeLabel() {
    const std::string text = GetLocalizedString();
    if (textMesh) textMesh->text = text;
    if (!textInput || !textInput->emptyText) return;
    if (const auto hint = textInput->emptyText->Get<TextMesh>()) hint->text = text;
}

std::string LabelLocalizationAgent::GetLocalizedString() {
    const std::string text =
        ignoreParameters ? DeleteParameters(Localizer::GetText(Key())) : Localizer::GetText(Key(), {std::string(parameter)});
    switch (formating) {
        case Formatting::FirstUppercase:
            return HelpTools::MakeFirstLetterBigAndSmallAnother(text);
        case Formatting::AllUppercase:
            return InCapitals(text);
        case Formatting::AllLowercase:
            return InSmallLetters(text);
        case Formatting::None:
            break;
    }
    return text;
}

Shared<FontData> LabelLocalizationAgent::GetFont() const {
    if (textMesh) return textMesh->Font();
    return textInput && textInput->label ? textInput->label->Font() : Shared<FontData>();
}

void LabelLocalizationAgent::LocalizeTranformChild(const Ref<SceneObject>& parent, const std::string& path, const std::string& key) {
    const auto child = parent ? parent->Child(path) : Ref<SceneObject>();
    if (!child || child->Get<LabelLocalizationAgent>()) return;
    const auto agent = child->Add<LabelLocalizationAgent>();
    if (!agent || key.empty()) return;
    agent->Key(key);
}

std::string LabelLocalizationAgent::DeleteParameters(const std::string& text) {
    static const std::regex place("%%\\d+");
    const std::string left = std::regex_replace(text, place, "");
    const size_t first = left.find_first_not_of(" \t\r\n");
    return first == std::string::npos ? "" : left.substr(first, left.find_last_not_of(" \t\r\n") - first + 1);
}
