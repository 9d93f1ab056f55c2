#include "game/startup/GameScriptVerbs.h"

#include "game/gui/pages/GUIPager.h"

using Words = const std::vector<std::string>&;

static std::string PageIsOpen(Words words) {
    const std::string open = GUIPager::Instance ? GUIPager::ActivePageName() : "";
    return open == words[0] ? "" : "the open page is '" + open + "', not " + words[0];
}

InputScript::Verbs GameScriptVerbs() {
    return {
        {"expect page", {1, PageIsOpen}},
    };
}
