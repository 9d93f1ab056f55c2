#pragma once
#include <filesystem>
#include <map>
#include <string>

// Texts that the game fetches to add to its own or to replace them: a file of key and text for each language, `en.json` and so on.
class Translations {
public:
    explicit Translations(const std::filesystem::path& folder);  // which may be missing

    const std::string* Find(const std::string& language) const;  // none when there is no such file
    const std::string& Stamp() const { return stamp; }           // changes with the texts; empty without any

private:
    std::map<std::string, std::string> texts;
    std::string stamp;
};
