#pragma once

#include <functional>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/social/climbing/LeaderboardDelta.h"

class ScoresItem;
class ScoresPage;
class ScrollableArea;

namespace Bravik::Scores::Animation {

// The common part of both climb animations: the player's row grows, its score counts up, and it shrinks again.
class ScoresAnimation : public Component {
public:
    float scaleMultiplier = 1.2f;
    bool isAnimating = false;  // set by Show while it runs

    // Draws a panel and everything below it in front of its neighbours.
    static void BringForward(const Ref<SceneObject>& panel, int layers);

    // Prepares the board for the climb; false when it can't be shown.
    virtual bool Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row);
    virtual Routine Show() = 0;

protected:
    // Calls `step` each frame with a share that eases from 0 towards 1.
    static Routine Smoothly(float duration, std::function<void(float)> step);
    static int Between(int from, int to, float share) { return int(float(from) + float(to - from) * share); }
    static Routine coTweenTransformTo(Ref<SceneObject> moved, float time, Pose target);

    Routine ScaleUp(float duration);  // grows the list too, and keeps the row in view
    Routine ScaleDown(float duration);
    Routine ScoreTransitioning(float duration);

    Ref<ScoresPage> scoresPage;
    Ref<ScrollableArea> scrollableArea;
    LeaderboardDelta delta;
    Ref<ScoresItem> scoresItemToMove;

private:
    Pose Scaled(float factor) const;
};

}
