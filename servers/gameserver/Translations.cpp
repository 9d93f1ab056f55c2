#include "servers/gameserver/Translations.h"

#include <stdexcept>

#include "servers/gameserver/Files.h"
#include "servers/gameserver/Json.h"
#include "servers/gameserver/Signing.h"

Translations::Translations(const std::filesystem::path& folder) {
    if (!std::filesystem::is_directory(folder)) return;
    for (auto& file : std::filesystem::directory_iterator(folder)) {
        std::string language = file.path().stem().string();
        if (file.path().extension() != ".json" || language.size() != 2) continue;
        std::string text = ReadFile(file);
        if (!Json::accept(text)) throw std::runtime_error(file.path().string() + ": is no JSON");
        texts[language] = text;
    }

    std::string all;
    for (auto& [language, text] : texts) all += language + text;
    if (!texts.empty()) stamp = Digest({all}).substr(0, 16);
}

const std::string* Translations::Find(const std::string& language) const {
    auto found = texts.find(language);
    return found == texts.end() ? nullptr : &found->second;
}
