#pragma once

#include <functional>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/progress/climbing/LeaderboardDelta.h"

class ScoresItem;
class ScoresPage;
class ScrollableArea;

namespace Bravik::Scores::Animation {

// What the two ways of showing a climb share: the own row grows, its score counts up, and it shrinks again.
class ScoresAnimation : public Component {
public:
    float scaleMultiplier = 1.2f;
    bool isAnimating = false;  // while Show runs, which sets it

    // Draws a panel, with all below it, over its neighbours.
    static void BringForward(const Ref<SceneObject>& panel, int layers);

    // Gets the board ready for the climb; false when it can't be shown.
    virtual bool Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row);
    virtual Routine Show() = 0;

protected:
    // Calls `step` each frame with a share that goes gently from 0 towards 1.
    static Routine Smoothly(float duration, std::function<void(float)> step);
    static int Between(int from, int to, float share) { return int(float(from) + float(to - from) * share); }
    static Routine coTweenTransformTo(Ref<SceneObject> moved, float time, Pose target);

    Routine ScaleUp(float duration);  // the list grows with the row and follows it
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
