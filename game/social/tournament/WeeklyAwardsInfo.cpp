#include "game/social/tournament/WeeklyAwardsInfo.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/pages/GUIPager.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"
#include "game/social/networks/GameDataSocial.h"

SCENE_CLASS(WeeklyAwardsInfo, AreaWindow, lblTimer, selectedArea, playerPlace, awardsForPlaces, OnOKButtonPress, OnShareButtonPress)

using Area = WeeklyAwardsInfo::Area;
static constexpr Area areas[] = {Area::World, Area::Country, Area::Region, Area::Clans};

static WeeklyAwardsInfo::Table AwardsFromJSONPrefs(const JsonPrefs& prefs) {
    WeeklyAwardsInfo::Table table;
    for (const Area area : areas)
        for (const Json& record : prefs.ValueObjectList(Lowered(ToString(area)))) table[area].emplace_back(area, JsonPrefs(record));
    return table;
}

const WeeklyAwardsInfo::Table& WeeklyAwardsInfo::WeeklyAwards() {
    static const Table table = AwardsFromJSONPrefs(GameData::tournamentAwardsJSONPrefs);
    return table;
}

std::optional<Area> WeeklyAwardsInfo::WeeklyAwardAreaFromKey(const std::string& key) {
    for (const Area area : areas)
        if (Lowered(ToString(area)) == Lowered(key)) return area;
    return std::nullopt;
}

void WeeklyAwardsInfo::ShowWeeklyAwardsInfoPage(std::optional<int> place, const std::string& areaKey, const std::string& areaName) {
    weeklyAwardsAreaKey = WeeklyAwardAreaFromKey(areaKey);
    if (!weeklyAwardsAreaKey || !WeeklyAwards().contains(*weeklyAwardsAreaKey)) return;

    ShowArea(*selectedArea, areaKey, areaName);
    if (place) playerPlace->Parameter(std::to_string(*place));
    playerPlace->object.Active(place.has_value());

    const auto& awards = WeeklyAwards().at(*weeklyAwardsAreaKey);
    for (size_t i = 0; i < awardsForPlaces.size(); ++i) {
        if (i < awards.size()) awardsForPlaces[i].Show(i == 3 ? "4 - 10" : std::to_string(i + 1), awards[i].Award);
        awardsForPlaces[i].awardContainer->Active(i < awards.size());
    }
    lblTimer->text = "";
    GUIPager::SetActivePage("WeeklyAwardsInfo", {.AddToHistory = false});
    Align();
}

void WeeklyAwardsInfo::OnOKButtonPress() {
    GUIPager::Back();
}

void WeeklyAwardsInfo::OnShareButtonPress() {
    if (weeklyAwardsAreaKey) Run(Share(Localizer::GetText(Format("textTournament{0}Post", *weeklyAwardsAreaKey))));
}
