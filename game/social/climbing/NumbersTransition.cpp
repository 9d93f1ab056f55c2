/*
 * Scrolls from the top of the list to the player's row, then enlarges the row while its score and
 * place roll to the new numbers. Setup must come before Show, as it stores the row and delta that
 * Show works on. isAnimating stays true until the row has shrunk back.
 */
#include "game/social/climbing/NumbersTransition.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/social/leaderboards/ScoresItem.h"

namespace Bravik::Scores::Animation {

SCENE_CLASS(NumbersTransition, ScoresAnimation, scrollDuration, transitionNumbersAnimationDuration)

bool NumbersTransition::Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row) {
    ScoresAnimation::Setup(area, page, shown, row);
    area->Value(0);
    row->Place(delta.oldLeaderboardItem.place);
    return true;  // this animation can always be shown
}

Routine NumbersTransition::Show() {
    isAnimating = true;
    co_await MoveScroll(scrollDuration);

    const float duration = transitionNumbersAnimationDuration;
    // Run starts all three before the first is awaited, so they play at the same time, not one
    // after another.
    const Routine together[] = {Run(ScaleUp(duration)), Run(ScoreTransitioning(duration)), Run(PlaceTransitioning(duration))};
    // ScaleDown works out its target from the row's current scale, so the enlarging must be
    // finished first.
    for (const Routine& one : together) co_await one;

    co_await ScaleDown(/*duration=*/0.3f);
    isAnimating = false;
}

Routine NumbersTransition::MoveScroll(float duration) {
    // The last step stops just short of the row; ScaleUp then scrolls to its exact position.
    return Smoothly(duration, [this](float share) { scrollableArea->Value(share * scoresItemToMove->ScrollPosition()); });
}

Routine NumbersTransition::PlaceTransitioning(float duration) {
    const int from = delta.oldLeaderboardItem.place, to = delta.newLeaderboardItem.place;
    co_await Smoothly(duration, [=, this](float share) { scoresItemToMove->Place(Between(from, to, share)); });
    scoresItemToMove->Place(to);  // the share stops just short of 1
}

}
