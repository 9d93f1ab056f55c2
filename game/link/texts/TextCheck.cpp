#include "game/link/texts/TextCheck.h"

#include <set>

#include "engine/base/Utf8.h"
#include "engine/content/Assets.h"
#include "engine/content/ContentError.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/sprites/FontData.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Json.h"
#include "game/link/texts/Localizer.h"

using Language = Localizer::LocalizationLanguage;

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

void CheckLanguage(const std::string& file, const TextsByKey& texts, const TextsByKey& english, const FontData& font) {
    for (const auto& [key, text] : english)
        if (!texts.contains(key)) DT::LogError("{0} lacks the key {1}", file, key);
    for (const auto& [key, text] : texts) {
        const auto original = english.find(key);
        if (original == english.end())
            DT::LogError("{0} has the key {1}, which English hasn't", file, key);
        else if (Placeholders(text) != Placeholders(original->second))
            DT::LogError("{0}: {1} has other places for parameters than in English", file, key);
        if (const std::string lacking = LettersLackingIn(font, text); !lacking.empty())
            DT::LogError("{0}: the font lacks '{1}' of {2}", file, lacking, key);
    }
}

static TextsByKey CommonTexts(Language language) {
    const auto file = Assets::Read("common/localization:" + ToString(language), "txt");
    if (!file) throw ContentError("There are no texts in " + ToString(language));
    return Localizer::Parse(file->bytes, ToString(language));
}

static std::string EditionsFile(Language language) {
    return "texts/" + Localizer::ServerCode(language) + ".json";
}

// The edition's own texts, which replace common ones. The game server has the same file, and sends it to the game.
static TextsByKey EditionsTexts(Language language) {
    const auto file = Files::Read(Device::ContentFolder() / EditionsFile(language));
    try {
        return file ? ParseJson(*file).get<TextsByKey>() : TextsByKey{};
    } catch (const std::exception& error) {
        throw ContentError(EditionsFile(language) + ": " + error.what());
    }
}

TextsByKey EnglishTexts() {
    TextsByKey texts = EditionsTexts(Language::English);
    texts.merge(CommonTexts(Language::English));
    return texts;
}

void CheckTexts() {
    // An edition may only replace common texts, and must keep their parameters.
    const TextsByKey english = CommonTexts(Language::English);
    TextsByKey replaced;
    for (const auto& [key, text] : EditionsTexts(Language::English))
        if (english.contains(key)) replaced[key] = english.at(key);

    for (const EnumEntry& entry : EnumEntries(Language{})) {
        const auto language = static_cast<Language>(entry.value);
        const auto font = language == Language::Undefined ? nullptr : FontData::Load(Localizer::FontPath(language));
        if (!font) continue;
        CheckLanguage(ToString(language) + ".txt", CommonTexts(language), english, *font);
        CheckLanguage(EditionsFile(language), EditionsTexts(language), replaced, *font);
    }
}
