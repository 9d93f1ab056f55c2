#pragma once
#include <filesystem>
#include <map>
#include <string>

// Texts that the game fetches to add to its own or replace them: a file of keys and texts for each language, such as `en.json`.
class Translations {
public:
    // Each folder may be missing. A host's `own` texts replace the delivered ones.
    explicit Translations(const std::filesystem::path& folder, const std::filesystem::path& own = {});

    const std::string* Find(const std::string& language) const;  // null if there is no such file
    const std::string& Stamp() const { return stamp; }           // changes with the texts; empty without any
    int mistakes = 0;                                            // in the host's own files, which are left out

private:
    std::map<std::string, std::string> texts;
    std::string stamp;
};
