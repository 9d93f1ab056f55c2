#pragma once

#include "game/social/climbing/ScoresAnimation.h"

namespace Bravik::Scores::Animation {

// For a player whose row is the last of its list. The list has no rows below it, so the player can't be seen to overtake anybody. The row
// stays in place, and its numbers roll.
class NumbersTransition : public ScoresAnimation {
public:
    float scrollDuration = 2, transitionNumbersAnimationDuration = 5;  // seconds

    bool Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row) override;
    Routine Show() override;

private:
    Routine MoveScroll(float duration);
    Routine PlaceTransitioning(float duration);
};

}
