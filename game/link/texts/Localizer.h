#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"

class FontData;
class LabelLocalizationAgent;
class LocalizationFontAgent;

namespace GameData {
inline std::string localizationStamp;  // identifies the server's translations; empty if there are none
}

// All texts that players see, by key and in their language.
class Localizer : public Component {
public:
    INNER_ENUM(LocalizationLanguage, Undefined, Russian, English, German, French, Chinese, Italian, Spanish, Korean, Vietnamese, Japanese)

    static inline Ref<Localizer> instance;

    static bool Loaded();
    static LocalizationLanguage Language();
    static void Language(LocalizationLanguage language);  // Undefined means the device's; the texts change some frames later
    static LocalizationLanguage GetDefaultLanguage();

    // "%%0" in the text is replaced by the first parameter, and so on. An unknown key is logged and returns an empty text.
    static std::string GetText(const std::string& key, const std::vector<std::string>& parameters = {});
    static bool ContainsKey(const std::string& key);

    static Shared<FontData> CurrentFontData();
    static bool IsAsianFont(LocalizationLanguage language);  // whether it has its own font, which Vietnamese also does
    static std::string FontPath(LocalizationLanguage language);
    static std::string OwnName(LocalizationLanguage language);  // as its speakers write it

    // Labels that follow the language.
    static void AddLabelAgent(const Ref<LabelLocalizationAgent>& agent);
    static void RemoveLabelAgent(const Ref<LabelLocalizationAgent>& agent);

    static Task<> LoadServerLocalization();  // loads what the game server adds to the texts; does nothing without `localizationStamp`
    static std::string ServerCode(LocalizationLanguage language);
    static std::string LangToRemotePath(LocalizationLanguage language);

    // Reads the texts from a language's file, which has one "key = text" per line.
    static void Read(std::string_view file, const std::string& languageName);
    static std::unordered_map<std::string, std::string> Parse(std::string_view file, const std::string& languageName);

    void WhenWoken() override;

    // Spare: only LocalizationFontAgent calls these, and no template has one.
    static void AddFontAgent(const Ref<LocalizationFontAgent>& agent);
    static void RemoveFontAgent(const Ref<LocalizationFontAgent>& agent);

private:
    Task<> LoadDictionaryAsync();
    void LoadFont();
    static void InformAgents();

    LocalizationLanguage language = LocalizationLanguage::English;
};
