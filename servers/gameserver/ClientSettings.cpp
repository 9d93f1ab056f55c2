#include "servers/gameserver/ClientSettings.h"

#include <algorithm>

#include "rules/Tutorials.h"
#include "servers/gameserver/wording/Language.h"

static const char* const flags[] = {"Invert",         "SliderControl", "FireOnDoubleTap", "HideMyFlag",          "PushForDailyBonus",
                                    "PushForUpgrade", "PushForFuel",   "VoiceDisabled",   "LastSessionVipStatus"};

static const struct {
    const char* key;
    int least, most;
} numbers[] = {{"LaunchesCount", 0, 2000000000},
               {"AvatarOption", 0, 10},
               {"ControlOption", 0, 10},
               {"AutoAimingType", 0, 10},
               {"LanguageIndex", 0, int(languages.size())},
               {"GameMode", 1, 10},
               {"LastMapId", 0, 2000000000}};

static bool IsNumber(const Json& value, double least, double most) {
    return value.is_number() && value >= least && value <= most;
}

// Whether it is an object with at most `most` short keys, whose values all pass the test.
template <class Test>
static bool IsTable(const Json& value, size_t most, Test test) {
    return value.is_object() && value.size() <= most &&
           std::ranges::all_of(value.items(), [&](auto& item) { return item.key().size() <= 64 && test(item.value()); });
}

// Whether it lists the consumables on a battle panel. An empty place is -1.
static bool IsPanel(const Json& value) {
    return value.is_array() && value.size() <= 10 &&
           std::ranges::all_of(value, [](const Json& id) { return id.is_number_integer() && IsNumber(id, -1, 1000000); });
}

// The lifetime statistics are sent as a text that holds JSON itself.
static bool IsStatistics(const Json& value) {
    if (!value.is_string() || value.get_ref<const std::string&>().size() > 8192) return false;
    try {
        return IsTable(ParseJson(value.get_ref<const std::string&>()), 200, [](const Json& count) { return count.is_number_integer(); });
    } catch (const Json::exception&) {
        return false;
    }
}

Json FirstClientSettings(int tutorialsDone) {
    Json settings = {{"SliderControl", true}, {"AutoAimingType", 1}};
    for (const EnumEntry& tutorial : EnumEntries(Tutorials{}))
        settings["CompletedTutorials"][std::string(tutorial.name)] = tutorial.value < tutorialsDone;
    return settings;
}

void TakeClientSettings(const Json& save, Json& settings) {
    auto take = [&](const char* key, auto isFit) {
        auto value = save.find(key);
        if (value != save.end() && isFit(*value)) settings[key] = *value;
    };

    for (auto* key : flags) take(key, [](const Json& value) { return value.is_boolean(); });
    for (auto& number : numbers)
        take(number.key, [&](const Json& value) { return value.is_number_integer() && IsNumber(value, number.least, number.most); });
    take("InitialAcceleration",
         [](const Json& value) { return IsTable(value, 3, [](const Json& axis) { return IsNumber(axis, -1000, 1000); }); });
    take("Achievements", [](const Json& value) { return IsTable(value, 200, [](const Json& done) { return done.is_boolean(); }); });
    take("ConsumableInventoryPanelItems", IsPanel);
    take("SuperWeaponsInventoryPanelItems", IsPanel);
    take("OverallBattleStatisticsJson", IsStatistics);

    take("CompletedTutorials", [](const Json& value) {
        return IsTable(value, EnumEntries(Tutorials{}).size(), [](const Json& done) { return done.is_boolean(); });
    });
}

bool IsBattleTutorialDone(const Json& settings) {
    return settings.value("CompletedTutorials", Json::object()).value(ToString(Tutorials::battleTutorial), true);
}
