/*
 * Finds the rows that a climbing row reaches in each frame by comparing heights, and passes them
 * to TriggerEnteredEvent.
 */
#include "game/social/leaderboards/ScoresItemCollision.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "game/social/leaderboards/ScoresItem.h"

SCENE_CLASS(ScoresItemCollision, Component, reach)

void ScoresItemCollision::EachFrameLate() {
    const auto row = object.Parent();
    // The height is recorded even before the climb, so that its first frame starts from where the
    // row stood and not from 0.
    const float from = std::exchange(lastHeight, row->pose.position.y);
    if (!TriggerEnteredEvent) return;  // the row isn't climbing yet

    const float to = lastHeight + reach * object.pose.scale.y * row->pose.scale.y;
    const auto heightOf = [](const Ref<ScoresItem>& item) { return item->object.pose.position.y; };
    std::vector<Ref<ScoresItem>> met;
    for (const auto& sibling : row->Parent()->Children()) {
        const auto other = sibling->Get<ScoresItem>();
        if (sibling == row || !other || std::ranges::count(touched, other)) continue;
        // A row that moved from 100 to 130, with a reach of 40 and scales of 1, meets the rows
        // above 100 and up to 170.
        if (heightOf(other) > from && heightOf(other) <= to) met.push_back(other);
    }
    std::ranges::sort(met, {}, heightOf);
    for (const auto& other : met) {
        touched.push_back(other);
        TriggerEnteredEvent(other);
    }
}
