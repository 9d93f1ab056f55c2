#include "servers/gameserver/Translations.h"

#include <algorithm>

#include "engine/net/Digest.h"
#include "rules/Catalogues.h"
#include "servers/gameserver/catalogue/HostsChanges.h"
#include "servers/gameserver/wording/Language.h"

Translations::Translations(const std::filesystem::path& folder, const std::filesystem::path& own) {
    auto files = ReadJsonFiles(folder);
    Mistakes found;
    for (auto& [name, changes] : ReadJsonFiles(own, &found)) Change(files.emplace(name, Json::object()).first->second, changes);
    for (auto& [name, file] : files) {
        const std::string language = std::filesystem::path(name).stem();
        if (std::ranges::find(languages, language, &Language::code) == languages.end())
            found.Log(name + ": the game has no language of this name");
        texts[language] = file.dump();
    }
    mistakes = found.count;

    std::string all;
    for (auto& [language, text] : texts) all += language + text;
    if (!texts.empty()) stamp = Digest({all}).substr(0, 16);
}

const std::string* Translations::Find(const std::string& language) const {
    auto found = texts.find(language);
    return found == texts.end() ? nullptr : &found->second;
}
