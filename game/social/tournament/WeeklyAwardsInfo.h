#pragma once

#include <map>
#include <optional>

#include "game/social/players/WeeklyAward.h"
#include "game/social/tournament/AreaWindow.h"
#include "game/social/tournament/AwardForPlace.h"

// The page that lists the awards for an area's top places at the end of the week.
class WeeklyAwardsInfo : public AreaWindow {
public:
    using Area = Tanks::Models::WeeklyAwardsArea;
    using Table = std::map<Area, std::vector<Tanks::Models::WeeklyAward>>;  // places 1, 2, 3, and 4 to 10; areas without awards are absent

    static inline Ref<WeeklyAwardsInfo> Instance;
    static const Table& WeeklyAwards();  // read from the options once; throws if one of them is invalid
    static std::optional<Area> WeeklyAwardAreaFromKey(const std::string& key);

    Ref<TextMesh> lblTimer, selectedArea;  // the leaderboard box updates lblTimer
    Ref<LabelLocalizationAgent> playerPlace;
    std::vector<Tanks::Models::AwardForPlace> awardsForPlaces;

    void ShowWeeklyAwardsInfoPage(std::optional<int> place, const std::string& areaKey, const std::string& areaName);
    void OnOKButtonPress();
    void OnShareButtonPress();

    void WhenWoken() override { Instance = this; }

private:
    std::optional<Area> weeklyAwardsAreaKey;
};
