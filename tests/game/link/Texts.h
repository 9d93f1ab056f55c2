#pragma once

#include "game/link/texts/Localizer.h"

// Makes each of these keys its own text.
inline void UseKeysAsTexts(std::initializer_list<std::string> keys) {
    std::string file;
    for (const std::string& key : keys) file += key + "=" + key + "\n";
    Localizer::Read(file, /*languageName=*/"Test");
}
