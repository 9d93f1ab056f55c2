/*
 * Supplies the steps that the leaderboard animations are built from: enlarging and shrinking the
 * player's row, rolling its score and moving objects over time. Setup stores the scroll area,
 * page, row and delta, which the other steps read, so it must run first. Smoothly and
 * coTweenTransformTo advance once per frame, but on different clocks: the first counts frameTime,
 * the second realFrameTime.
 */
#include "game/social/climbing/ScoresAnimation.h"

#include <numbers>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/social/leaderboards/ScoresItem.h"
#include "game/social/leaderboards/ScoresPage.h"

namespace Bravik::Scores::Animation {

SCENE_CLASS(ScoresAnimation, Component, scaleMultiplier)

bool ScoresAnimation::Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row) {
    scrollableArea = area;
    scoresPage = page;
    delta = shown;
    scoresItemToMove = row;
    if (row->deltaParent) row->deltaParent->Active(true);
    // A climb from place 12 to 9 shows "+3".
    if (row->lblDelta) row->lblDelta->text = "+" + std::to_string(delta.PlaceDelta());
    BringForward(&row->object, 10);  // never undone: the menus come further forward, so they still open in front of the row
    return true;
}

void ScoresAnimation::BringForward(const Ref<SceneObject>& panel, int layers) {
    TransformExtensions::AddToSortingOrderRecursively(panel, layers, /*changeSprites=*/true, /*changeLabels=*/true,
                                                      /*changeBoxColliders=*/false);
}

Routine ScoresAnimation::Smoothly(float duration, std::function<void(float)> step) {
    // For a duration of 1 and frames of 0.25, the steps run at 0, 0.25, 0.5 and 0.75, never at 1.
    // With a duration of 0 no step runs at all. Callers that need the exact end value must set it
    // themselves.
    for (float elapsed = 0; elapsed < duration; elapsed += Now::frameTime) {
        step(SmoothStep(0, 1, elapsed / duration));
        co_await NextFrame;
    }
}

// The arguments are taken by value, because the routine goes on after the caller's temporaries are
// gone.
Routine ScoresAnimation::coTweenTransformTo(Ref<SceneObject> moved, float time, Pose target) {
    const Pose start = moved->pose;
    for (float elapsed = 0; elapsed < time; elapsed += Now::realFrameTime) {
        // The sine starts fast and slows towards the end: at half the time, about 71% of the way
        // is done.
        const float share = std::sin(elapsed / time * std::numbers::pi_v<float> / 2);
        moved->pose.position = Lerp(start.position, target.position, share);
        moved->pose.scale = Lerp(start.scale, target.scale, share);
        moved->pose.rotation = Lerp(start.rotation, target.rotation, share);
        co_await NextFrame;
    }
    // Sets the exact end pose, which the loop doesn't reach, and also covers a time of 0.
    moved->pose = target;
}

Pose ScoresAnimation::Scaled(float factor) const {
    // The copy includes the position, so a tween to this pose also holds the row where it was at
    // the call. It mustn't overlap with a slide.
    Pose pose = scoresItemToMove->object.pose;
    pose.scale.x *= factor;
    pose.scale.y *= factor;
    return pose;
}

Routine ScoresAnimation::ScaleUp(float duration) {
    // An item height of 100 and a multiplier of 1.2 lengthen the content by 20, the room that the
    // enlarged row takes up.
    const float length = scrollableArea->ContentLength(), growth = scoresPage->ItemHeight() * (scaleMultiplier - 1);
    const Routine growing = Run(coTweenTransformTo(&scoresItemToMove->object, duration, Scaled(scaleMultiplier)));
    co_await Smoothly(duration, [=, this](float share) {
        scrollableArea->ContentLength(std::trunc(length + growth * share));
        // Repeated each frame, so that the view stays on the row while the content's length
        // changes.
        scrollableArea->Value(scoresItemToMove->ScrollPosition());
    });
    co_await growing;  // `growing` runs on real time, so it may end after the scrolling, and would then overwrite the next pose
}

Routine ScoresAnimation::ScaleDown(float duration) {
    // Undoes ScaleUp, as 1.25 times 0.8 is 1. The factor applies to the row's scale at the call,
    // so ScaleUp must have ended.
    return coTweenTransformTo(&scoresItemToMove->object, duration, Scaled(1 / scaleMultiplier));
}

Routine ScoresAnimation::ScoreTransitioning(float duration) {
    const int from = delta.oldLeaderboardItem.score, to = delta.newLeaderboardItem.score;
    co_await Smoothly(duration, [=, this](float share) { scoresItemToMove->Score(Between(from, to, share)); });
    // The rolling ends just before a share of 1, so the exact new score is written here.
    scoresItemToMove->Score(to);
}

}
