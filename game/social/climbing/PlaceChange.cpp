/*
 * Shows the player's row climbing past others on the page. Setup records each slot's pose, moves
 * the row down to its old slot and restores the old numbers. Show then enlarges the row and slides
 * it back up, while OnRowContact sends each touched row one slot down. Slots stay fixed in
 * initTransforms, and the same index in pageItemsList gives the row that held the slot before the
 * climb.
 */
#include "game/social/climbing/PlaceChange.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/DT.h"
#include "game/social/leaderboards/ScoresItem.h"
#include "game/social/leaderboards/ScoresItemCollision.h"
#include "game/social/leaderboards/ScoresPage.h"

namespace Bravik::Scores::Animation {

SCENE_CLASS(PlaceChange, ScoresAnimation, placeChangeAnimationDuration, scaleUpDuration, scaleDownDuration)

bool PlaceChange::Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row) {
    ScoresAnimation::Setup(area, page, shown, row);
    if (!row->collisionHandler) {
        DT::LogError("The row template {0} has no collisionHandler", page->ScoresItemTemplate()->name);
        return false;
    }
    row->collisionHandler->object.Active(true);

    pageItemsList.clear();
    initTransforms.clear();
    for (const auto& [id, item] : page->PageItems()) {
        pageItemsList.push_back(item);
        // Recorded before any row is moved, since these poses are the targets of all later moves.
        initTransforms.push_back({item->object.pose, item->ScrollPosition()});
    }

    // A row whose old place is beyond the end of the list starts in the last slot.
    scoresItemToMovePosition = IndexOf(row);
    // The row must be one of the page's items. Otherwise IndexOf gives the list's size and this
    // becomes -1, which is no valid upper bound for the clamp.
    const int rowsBelow = int(pageItemsList.size()) - 1 - scoresItemToMovePosition;
    // With 10 rows and the player in slot 2, a climb of 3 places starts from slot 5, and a climb
    // of 20 from slot 9. A negative delta leaves the row where it is.
    MoveScoreItem(scoresItemToMovePosition, scoresItemToMovePosition + std::clamp(delta.PlaceDelta(), 0, rowsBelow));
    row->Place(delta.oldLeaderboardItem.place);
    row->Score(delta.oldLeaderboardItem.score);
    area->Value(row->ScrollPosition());
    return true;
}

int PlaceChange::IndexOf(const Ref<ScoresItem>& row) const {
    // Gives the list's size for a row that isn't on the page.
    return int(std::ranges::find(pageItemsList, row) - pageItemsList.begin());
}

void PlaceChange::MoveScoreItem(int from, int to) {
    const auto first = pageItemsList.begin();
    // Moving P from 2 to 5 turns A B P C D E into A B C D E P, so C, D and E each go up one slot.
    std::rotate(first + from, first + from + 1, first + to + 1);
    pageItemsList[to]->ScrollPosition(initTransforms[to].scrollPosition);
    for (int i = from; i <= to; ++i) {
        pageItemsList[i]->Place(pageItemsList[i]->Place() - 1);  // Setup then gives the moved row its old place
        pageItemsList[i]->object.pose.position = initTransforms[i].pose.position;
    }
}

Routine PlaceChange::Show() {
    isAnimating = true;
    const auto collision = scoresItemToMove->collisionHandler;
    co_await ScaleUp(scaleUpDuration);
    collision->object.pose.scale.y /= scaleMultiplier;  // the enlarged row reaches no further than before

    // Set only after the enlarging, so that contacts made while the row grows don't push other
    // rows away.
    collision->TriggerEnteredEvent = {this, &PlaceChange::OnRowContact};
    co_await ChangePlace(placeChangeAnimationDuration);
    co_await ScaleDown(scaleDownDuration);

    // Contacts count only rows on the page, so after a climb from far below it the final place is
    // set outright.
    scoresItemToMove->Place(delta.newLeaderboardItem.place);
    collision->object.Active(false);
    isAnimating = false;
}

Routine PlaceChange::ChangePlace(float duration) {
    // Taken after ScaleUp, so the slide starts from the row's present position. Only the position
    // is blended, and the row stays enlarged on its way.
    const InitTransform from{scoresItemToMove->object.pose, scoresItemToMove->ScrollPosition()},
        to = initTransforms[scoresItemToMovePosition];
    const auto slide = [=, this](float share) {
        scoresItemToMove->object.pose.position = Lerp(from.pose.position, to.pose.position, share);
        scrollableArea->Value(Lerp(from.scrollPosition, to.scrollPosition, share));
    };
    // Not awaited, so the score rolls during the slide, over the same duration.
    Run(ScoreTransitioning(duration));
    co_await Smoothly(duration, slide);
    // Smoothly never passes a share of 1, so this puts the row exactly into its slot.
    slide(1);
}

void PlaceChange::OnRowContact(Ref<ScoresItem> touched) {
    // The list isn't reordered during the slide, so a row that began in slot 3 goes to slot 4. A
    // row in the last slot, or one not on the page, has nowhere to go and is left alone.
    const size_t slot = IndexOf(touched) + 1;  // the next one down
    if (slot >= initTransforms.size()) return;
    Run(coTweenTransformTo(&touched->object, 0.3f, initTransforms[slot].pose));
    // The order matters: touching the row at place 7 gives the player 7, and only then does the
    // other row become 8.
    scoresItemToMove->Place(touched->Place());
    touched->Place(touched->Place() + 1);
}

}
