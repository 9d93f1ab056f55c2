#include "game/battle/report/BotNames.h"

#include <algorithm>

#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"

static const Json* ListOfNames(const JsonPrefs& prefs) {
    const Json* list = prefs.ValueObjectList("bots/names", nullptr);
    if (!prefs.Contains("bots"))
        DT::LogError("There is no 'bots' section in parsed data");
    else if (!prefs.Contains("bots/names"))
        DT::LogError("There is no 'names' section in parsed data");
    else if (!list)
        DT::LogError("Invalid bot names format!");
    return list;
}

BotNames::BotNames(const JsonPrefs& prefs) {
    using CollectionExtensions::Extract, CollectionExtensions::Optional;
    const Json* list = ListOfNames(prefs);
    if (!list) return;
    for (const Json& entry : *list) {
        std::string name, country;
        if (!entry.is_object() || !Extract(entry, "name", name, Optional) || !Extract(entry, "countryCode", country, Optional)) {
            DT::LogError("Error while parsing separate bot name");
            return;  // the names before it are used, in their order
        }
        names.push_back({name, Lowered(country)});
    }
    MiscTools::Shuffle(names);
}

BotNames BotNames::GetDummyNames() {
    constexpr int inTutorial = 4;
    const int count = ProfileInfo::IsBattleTutorial() ? inTutorial : GameData::maxPlayers;
    const std::string word = Localizer::GetText("tutorialBotName");
    std::deque<BotName> numbered;
    for (int number = 1; number <= count; ++number) numbered.push_back({Format("{0} {1}", word, number), noCountry});
    return BotNames(std::move(numbered));
}

std::optional<BotName> BotNames::GetName(bool uniqueForBattle) {
    for (size_t tried = 0; tried < names.size(); ++tried) {
        names.push_back(names.front());
        names.pop_front();
        if (!uniqueForBattle || CheckBotNameForUnique(names.back().Name)) return names.back();
    }
    return {};
}

bool BotNames::CheckBotNameForUnique(const std::string& name) {
    return std::ranges::none_of(BattleController::vehicleData, [&](const auto& entry) { return entry.second->playerName == name; });
}
