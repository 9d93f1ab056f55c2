#pragma once
#include <algorithm>

#include "servers/gameserver/wording/PhraseTable.h"

// Something that the server says to players, named by its English words. Words that the table lacks in any language don't compile.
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
