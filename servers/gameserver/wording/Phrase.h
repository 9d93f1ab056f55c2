#pragma once
#include <algorithm>

#include "servers/gameserver/wording/PhraseTable.h"

// Something that the server says to players, identified by its English words. If the table lacks them in any language, the code
// doesn't compile.
class Phrase {
public:
    consteval Phrase(const char* english) {
        for (const PhraseRow& candidate : phraseTable)
            if (std::string_view(candidate.front()) == english && candidate.back()) row = &candidate;
        if (!row) throw "PhraseTable.h lacks these words, or a translation of them";
    }

    const char* In(Language language) const {
        return (*row)[size_t(std::ranges::find(languages, language.index, &Language::index) - languages.begin())];
    }

private:
    const PhraseRow* row = nullptr;
};
