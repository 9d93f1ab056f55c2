#pragma once

#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "game/foundation/tools/Json.h"

namespace Bravik::Scores::Animation {

ENUM(Animation, ChangePlace, TransitionNumbers)  // played by the classes PlaceChange and NumbersTransition

// The player's row on a leaderboard at one moment.
struct LeaderboardItem {
    int place = 0, score = 0;
    int ownerId = 0;  // the player's id, or their clan's

    std::string ToString() const;
};

// How the player has climbed on one leaderboard.
struct LeaderboardDelta {
    std::string time, area;  // "week", "world"; the time is empty for "friends"
    LeaderboardItem oldLeaderboardItem, newLeaderboardItem;
    std::optional<Animation> animation;  // chosen by ScoresAnimationManager

    int PlaceDelta() const { return oldLeaderboardItem.place - newLeaderboardItem.place; }
    int ScoreDelta() const { return newLeaderboardItem.score - oldLeaderboardItem.score; }
    const Json& ListIn(const Json& scoresData, const Json& friendsScoresData) const;  // the rows of its board
    std::string ToString() const;
};

}
