#pragma once

#include <map>
#include <optional>

#include "game/progress/tournament/AreaWindow.h"
#include "game/progress/tournament/AwardForPlace.h"
#include "game/social/players/WeeklyAward.h"

// The page that tells what the places of an area's board bring at the week's end.
class WeeklyAwardsInfo : public AreaWindow {
public:
    using Area = Tanks::Models::WeeklyAwardsArea;
    using Table = std::map<Area, std::vector<Tanks::Models::WeeklyAward>>;  // places 1, 2, 3, and 4 to 10; no area without awards

    static inline Ref<WeeklyAwardsInfo> Instance;
    static const Table& WeeklyAwards();  // read from the options once; throws while one of them is no award
    static std::optional<Area> WeeklyAwardAreaFromKey(const std::string& key);

    Ref<TextMesh> lblTimer, selectedArea;  // the leaderboard box writes the time
    Ref<LabelLocalizationAgent> playerPlace;
    std::vector<Tanks::Models::AwardForPlace> awardsForPlaces;

    void ShowWeeklyAwardsInfoPage(std::optional<int> place, const std::string& areaKey, const std::string& areaName);
    void OnOKButtonPress();
    void OnShareButtonPress();

    void WhenWoken() override { Instance = this; }

private:
    std::optional<Area> weeklyAwardsAreaKey;
};
