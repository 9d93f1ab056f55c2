#include "game/link/texts/Localizer.h"

#include <unordered_map>

#include "engine/data/SceneClass.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/sprites/FontData.h"
#include "engine/web/WebRequest.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/Json.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/networks/SocialLogin.h"
#include "game/link/requests/HttpManager.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/LocalizationFontAgent.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

SCENE_CLASS(Localizer, Component)

namespace {
using Lang = Localizer::LocalizationLanguage;
using ContentBundles::ContentBundleManager;

std::unordered_map<std::string, std::string> locDictionary;
bool loaded = false;

std::vector<Ref<LabelLocalizationAgent>> agents;
std::vector<Ref<LocalizationFontAgent>> fontAgents;
Shared<FontData> currentFontData;
std::string fontPath;

std::string_view Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// In the files, a backslash marks a new line.
std::string AsShown(std::string text) {
    std::ranges::replace(text, '\\', '\n');
    return std::string(Trimmed(text));
}

// Adds the edition's own texts or the game server's, which replace those with the same keys.
void AddOrReplaceTexts(std::string_view json) try {
    const Json texts = ParseJson(json);
    if (!texts.is_object()) throw std::runtime_error("it is no object");
    for (const auto& [key, text] : texts.items()) locDictionary[key] = AsShown(FromJson<std::string>(text).value_or(ToJsonString(text)));
} catch (const std::exception& error) {
    Log::Error(std::string("Can't decode server localization, error: ") + error.what());
}

struct LanguageNames {
    const char* serverCode;
    const char* own;  // as its speakers write it
};

// A missing language is a compile error.
LanguageNames NamesOf(Lang language) {
    switch (language) {
        case Lang::Undefined:
            return {"", ""};
        case Lang::Russian:
            return {"ru", "Русский"};
        case Lang::English:
            return {"en", "English"};
        case Lang::German:
            return {"de", "Deutsch"};
        case Lang::French:
            return {"fr", "Français"};
        case Lang::Chinese:
            return {"cn", "中文"};
        case Lang::Italian:
            return {"it", "Italiano"};
        case Lang::Spanish:
            return {"es", "Español"};
        case Lang::Korean:
            return {"kr", "한국어"};
        case Lang::Vietnamese:
            return {"vn", "Tiếng Việt"};
        case Lang::Japanese:
            return {"jp", "日本語"};
    }
}

Lang OfDevice(const std::string& threeLetterCode) {
    static const std::unordered_map<std::string_view, Lang> languages = {
        {"ger", Lang::German},     {"deu", Lang::German}, {"esl", Lang::Spanish}, {"spa", Lang::Spanish},
        {"vie", Lang::Vietnamese}, {"kor", Lang::Korean}, {"ita", Lang::Italian}, {"zho", Lang::Chinese},
        {"chi", Lang::Chinese},    {"fra", Lang::French}, {"fre", Lang::French},  {"jpn", Lang::Japanese},
    };
    // Many speakers of these languages read Russian rather than English.
    static const std::string_view readRussian[] = {"kaz", "ukr", "bel", "uzb", "bak", "tat", "aze",
                                                   "tgk", "kir", "tuk", "arm", "hye", "mon", "rus"};
    if (std::ranges::find(readRussian, threeLetterCode) != std::end(readRussian)) return Lang::Russian;
    const auto found = languages.find(threeLetterCode);
    return found == languages.end() ? Lang::Undefined : found->second;
}
}

bool Localizer::Loaded() {
    return loaded;
}

Lang Localizer::GetDefaultLanguage() {
    const Device::Locale& locale = Device::CurrentLocale();
    if (const Lang language = OfDevice(locale.threeLetter); language != Lang::Undefined) return language;
    if (SocialLogin::PlatformOdnoklassniki() || SocialLogin::PlatformVkontakte()) return Lang::Russian;
    return FromString<Lang>(locale.languageName).value_or(Lang::English);
}

Lang Localizer::Language() {
    return instance ? instance->language : Lang::English;
}

void Localizer::Language(Lang language) {
    if (!instance || language == instance->language) return;
    instance->language = language == Lang::Undefined ? GetDefaultLanguage() : language;
    instance->LoadDictionaryAsync();
}

void Localizer::WhenWoken() {
    if (instance) return Destroy();
    instance = this;
    if (loaded) return;  // only in tests, which have called Read with texts of their own
    language = GetDefaultLanguage();
    LoadDictionaryAsync();
}

Task<> Localizer::LoadDictionaryAsync() {
    const Lang asked = language;
    const auto isOutdated = [&] { return !Alive() || language != asked; };  // another load has started

    // 1. The texts that come with the game, in English if the language has none.
    auto texts = co_await ContentBundleManager::LoadTextAsync("common/localization", ToString(asked));
    if (!texts) texts = co_await ContentBundleManager::LoadTextAsync("common/localization", ToString(Lang::English));
    if (!texts || isOutdated()) co_return;
    Read(*texts, ToString(asked));
    if (const auto own = Files::Read(Device::ContentFolder() / "texts" / (ServerCode(asked) + ".json"))) AddOrReplaceTexts(*own);

    // 2. The game server's texts, which replace those with the same keys because they may be newer.
    co_await LoadServerLocalization();

    // 3. In the next frame, everything that shows texts is updated.
    co_await NextFrame;
    if (isOutdated()) co_return;
    LoadFont();
    InformAgents();
    Dispatcher::Send(EventId::OnLanguageChange);
}

void Localizer::Read(std::string_view file, const std::string& languageName) {
    locDictionary = Parse(file, languageName);
    loaded = true;
}

std::unordered_map<std::string, std::string> Localizer::Parse(std::string_view file, const std::string& languageName) {
    std::unordered_map<std::string, std::string> texts;
    for (size_t begin = 0, end; begin < file.size(); begin = end + 1) {
        end = std::min(file.find('\n', begin), file.size());
        const std::string_view line = file.substr(begin, end - begin);
        if (line.size() < 2 || line[0] == '#' || line[1] == '#') continue;  // the '#' of a comment may also be the second character

        const size_t sign = line.find('=');
        if (sign == line.npos) {
            Log::Info(Format("Localization loading error ({0}): line = {1}", languageName, std::string(line)));
            continue;
        }
        const std::string key(Trimmed(line.substr(0, sign)));
        const std::string_view value = line.substr(sign + 1);  // a second '=' ends it
        if (!texts.emplace(key, AsShown(std::string(value.substr(0, value.find('='))))).second)
            Log::Error("Localization key " + key + " already exists in file " + languageName + ".txt");
    }
    return texts;
}

std::string Localizer::ServerCode(Lang language) {
    return NamesOf(language).serverCode;
}

std::string Localizer::LangToRemotePath(Lang language) {
    return Format("/translations/{0}/client.{1}.json", GameData::localizationStamp, ServerCode(language));
}

Task<> Localizer::LoadServerLocalization() {
    if (GameData::localizationStamp.empty()) co_return;
    const Lang asked = Language();
    const WebRequest answer =
        WebRequest::Get(Http::Manager::CurrentServer() + LangToRemotePath(asked), {}, {.seconds = 10, .bytes = 8 << 20});
    co_await answer;

    if (!answer.Error().empty()) co_return Log::Error("Can't load server localization, error: " + answer.Error());
    if (Language() != asked)
        co_return Log::Info(Format("Skip load localization for {0} becase lang was changed to {1}", asked, Language()));
    Log::Info(Format("Load localization for {0}", asked));
    AddOrReplaceTexts(answer.Body());
}

bool Localizer::ContainsKey(const std::string& key) {
    return loaded && locDictionary.contains(key);
}

std::string Localizer::GetText(const std::string& key, const std::vector<std::string>& parameters) {
    if (!loaded) {
        Log::Error("Localization is not loaded. Trying to get value for key '" + key + "'");
        return "";
    }
    const auto found = locDictionary.find(key);
    if (found == locDictionary.end() || found->second.empty()) {
        Log::Error("Localization: key '" + key + "' not found.");
        return "";
    }

    // In one pass, because parameters may contain text from players, in which markers must stay as they are.
    std::string text = found->second;
    for (size_t at = 0; (at = text.find("%%", at)) != text.npos;) {
        const size_t index = size_t(text[at + 2] - '0');
        const bool isGiven = index < std::min<size_t>(parameters.size(), 10);  // a marker has one digit
        if (isGiven) text.replace(at, 3, parameters[index]);
        at += isGiven ? parameters[index].size() : 1;
    }
    return text;
}

Shared<FontData> Localizer::CurrentFontData() {
    return currentFontData;
}

bool Localizer::IsAsianFont(Lang language) {
    return language == Lang::Chinese || language == Lang::Korean || language == Lang::Vietnamese || language == Lang::Japanese;
}

std::string Localizer::FontPath(Lang language) {
    return IsAsianFont(language) ? "Common/Fonts/fnt" + ToString(language) : ToString(GameData::CurInterface()) + "/Fonts/fntShare";
}

std::string Localizer::OwnName(Lang language) {
    return NamesOf(language).own;
}

void Localizer::LoadFont() {
    const std::string path = FontPath(language);
    if (path == fontPath) return;
    fontPath = path;
    FontData::Standard(FontData::Load(path));  // for all texts without a font of their own
    currentFontData = FontData::Standard();
    for (const auto& agent : fontAgents) agent->SetFontData(currentFontData);
}

void Localizer::AddLabelAgent(const Ref<LabelLocalizationAgent>& agent) {
    agents.push_back(agent);
    if (loaded) agent->LocalizeLabel();
}

void Localizer::RemoveLabelAgent(const Ref<LabelLocalizationAgent>& agent) {
    std::erase(agents, agent);
}

void Localizer::InformAgents() {
    for (const auto& agent : agents) agent->LocalizeLabel();
}

void Localizer::AddFontAgent(const Ref<LocalizationFontAgent>& agent) {
    fontAgents.push_back(agent);
    if (loaded) agent->SetFontData(currentFontData);
}

void Localizer::RemoveFontAgent(const Ref<LocalizationFontAgent>& agent) {
    std::erase(fontAgents, agent);
}
