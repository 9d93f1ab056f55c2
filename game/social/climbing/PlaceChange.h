#pragma once

#include <vector>

#include "game/social/climbing/ScoresAnimation.h"

namespace Bravik::Scores::Animation {

// Restores the old standings on the page. Then the player's row slides up, and each row that it touches makes way.
class PlaceChange : public ScoresAnimation {
public:
    float placeChangeAnimationDuration = 3, scaleUpDuration = 1, scaleDownDuration = 0.3f;

    bool Setup(Ref<ScrollableArea> area, Ref<ScoresPage> page, const LeaderboardDelta& shown, Ref<ScoresItem> row) override;
    Routine Show() override;

private:
    struct InitTransform {
        Pose pose;
        float scrollPosition = 0;
    };

    int IndexOf(const Ref<ScoresItem>& row) const;
    void MoveScoreItem(int from, int to);  // down the list; the rows between move up
    Routine ChangePlace(float duration);
    void OnRowContact(Ref<ScoresItem> touched);

    std::vector<InitTransform> initTransforms;   // the page's slots, the top one first
    std::vector<Ref<ScoresItem>> pageItemsList;  // in the old order
    int scoresItemToMovePosition = 0;            // the slot where the slide ends
};

}
