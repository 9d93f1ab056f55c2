#include "game/link/texts/TextCheck.h"

#include <set>

#include "engine/content/Assets.h"
#include "engine/sprites/FontData.h"
#include "engine/sprites/Utf8.h"
#include "game/foundation/tools/DT.h"
#include "game/link/texts/Localizer.h"

static std::set<char> Placeholders(const std::string& text) {
    std::set<char> digits;
    for (size_t at = 0; (at = text.find("%%", at)) != text.npos; ++at)
        if (std::isdigit(static_cast<unsigned char>(text[at + 2]))) digits.insert(text[at + 2]);
    return digits;
}

static std::string LettersLackingIn(const FontData& font, std::string_view text) {
    std::string lacking;
    while (!text.empty())
        if (const char32_t letter = TakeCharacter(text); letter != '\n' && !font.Has(letter)) AppendCharacter(lacking, letter);
    return lacking;
}

void CheckLanguage(const std::string& name, const std::unordered_map<std::string, std::string>& texts,
                   const std::unordered_map<std::string, std::string>& english, const FontData& font) {
    for (const auto& [key, text] : english)
        if (!texts.contains(key)) DT::LogError("{0}.txt lacks the key {1}", name, key);
    for (const auto& [key, text] : texts) {
        const auto original = english.find(key);
        if (original == english.end())
            DT::LogError("{0}.txt has the key {1}, which English.txt hasn't", name, key);
        else if (Placeholders(text) != Placeholders(original->second))
            DT::LogError("{0}.txt: {1} has other places for parameters than in English.txt", name, key);
        if (const std::string lacking = LettersLackingIn(font, text); !lacking.empty())
            DT::LogError("{0}.txt: the font lacks '{1}' of {2}", name, lacking, key);
    }
}

void CheckTexts() {
    const std::string bundle = "common/localization";
    const auto read = [&](const std::string& name) {
        return Localizer::Parse(Assets::Read(bundle + ":" + name, "txt").value().bytes, name);
    };
    const auto english = read("English");
    for (const std::string& name : Assets::Names(bundle, "txt")) {
        const auto language = FromString<Localizer::LocalizationLanguage>(name);
        if (!language) DT::LogError("{0}.txt is named after no language of the game", name);
        if (const auto font = language ? FontData::Load(Localizer::FontPath(*language)) : nullptr)
            CheckLanguage(name, read(name), english, *font);
    }
}
