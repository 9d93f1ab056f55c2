/*
 * Finds the list of rows that a climb belongs to, and writes climbs as text for logs. Climbing
 * gives positive deltas: going from place 12 to 9 is a PlaceDelta of 3.
 */
#include "game/social/climbing/LeaderboardDelta.h"

#include "game/foundation/tools/Format.h"
#include "game/link/requests/JsonPrefs.h"

namespace Bravik::Scores::Animation {

std::string LeaderboardItem::ToString() const {
    return Format("[Bravik.Scores.Animation.LeaderboardItem: place = {0}, score = {1}]", place, score);
}

const Json& LeaderboardDelta::ListIn(const Json& scoresData, const Json& friendsScoresData) const {
    // Tested first, because friends have a list of their own and no time to build a path from. For
    // "week" and "world" the path below is "week/world/leaderBoard".
    if (area == "friends") return friendsScoresData;
    const JsonPrefs boards(scoresData);
    return boards.ValueObjectList(time + "/" + area + "/leaderBoard");
}

std::string LeaderboardDelta::ToString() const {
    return Format(
        "[Bravik.Scores.Animation.LeaderboardDelta: time = {0}, area = {1}, oldLeaderboardItem = {2}, newLeaderboardItem = {3}, "
        "PlaceDelta = {4}, ScoreDelta = {5}, animation = {6}]",
        time, area, oldLeaderboardItem.ToString(), newLeaderboardItem.ToString(), PlaceDelta(), ScoreDelta(),
        animation ? TextOf(*animation) : "");
}

}
