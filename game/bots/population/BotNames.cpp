#include "game/bots/population/BotNames.h"

#include "game/foundation/options/JsonPrefs.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"

BotNames::BotNames(const JsonPrefs& prefs) {
    const Json* list = prefs.ValueObjectList("bots/names", nullptr);
    if (!list) DT::LogError("There is no 'names' section in parsed data");
    for (const Json& one : list ? *list : Json::array()) {
        const JsonPrefs entry(one);
        names.push_back({entry.ValueString("name"), Lowered(entry.ValueString("countryCode"))});
    }
    MiscTools::Shuffle(names);
}

const BotNames::Name* BotNames::GetName() {
    return taken < names.size() ? &names[taken++] : nullptr;
}
