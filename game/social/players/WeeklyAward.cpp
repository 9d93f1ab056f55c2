#include "game/social/players/WeeklyAward.h"

#include <stdexcept>

#include "game/link/requests/JsonPrefs.h"

Tanks::Models::WeeklyAward::WeeklyAward(WeeklyAwardsArea area, const JsonPrefs& prefs)
    : Id(prefs.ValueString("id")), Area(area), AreaName(prefs.ValueString("name")), Place(prefs.ValueInt("place")) {
    if (Place <= 0) throw std::invalid_argument("place: Cannot be zero or negative!");
    const auto price = prefs.ValuePrice("price");
    if (!price) throw std::invalid_argument("price: Cannot be null!");
    Award = *price;
}
