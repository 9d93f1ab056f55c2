/*
 * Keeps the rows of one leaderboard, stacks them downwards and moves the scroll area to the
 * player's own row. Derived classes create rows in AddItem and hand them to Store; Reposition then
 * places them, measures the content and looks for the highlighted row. It only requests the
 * scrolling, which EachFrame carries out once.
 */
#include "game/social/leaderboards/ScoresPage.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ClickableItem.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/foundation/tools/TransformExtensions.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresItem.h"

SCENE_CLASS(ScoresPage, Component, scrollArea)

Ref<SceneObject> ScoresPage::CreateObject(const std::string& key, const Ref<ScrollableArea>& area) {
    return SceneObject::Create("Content_" + key, &area->object);
}

void ScoresPage::Init() {
    itemHeight = ScoresItem::HeightOf(scoresItemTemplate);
    Clear();
}

void ScoresPage::Clear() {
    pageItems.clear();
    highlightedItem = {};
    TransformExtensions::DestroyChildren(&object);
}

void ScoresPage::Store(int id, const Ref<ScoresItem>& item) {
    // An id that is added twice keeps only its newest row; the earlier row's object is destroyed
    // here.
    if (const auto earlier = std::exchange(pageItems[id], item)) earlier->object.Destroy();
}

Ref<ScoresItem> ScoresPage::Reposition() {
    const float space = ScoresController::Instance->spaceBetweenItems, visible = scrollArea->VisibleLength();
    // The gap after the last row is taken off. An empty page gets -space, which PlaceBelowRows
    // cancels out, so its row starts at 0.
    contentLength = (itemHeight + space) * float(pageItems.size()) - space;

    int position = 0;
    for (const auto& [id, item] : pageItems) {
        const float depth = (itemHeight + space) * float(position++);
        item->object.pose.position = {0, -depth, 0};
        if (item->Place() == 0) item->Place(position);  // if none was sent, the row's number is the place
        // This value puts the row in the middle of the view. With rows of 90, gaps of 10, ten rows
        // and 490 visible, the sixth row gets (500 - 200) / (990 - 490) = 0.6. Rows near the ends
        // fall below 0 or above 1.
        item->ScrollPosition(contentLength > visible ? (depth + (itemHeight - visible) / 2) / (contentLength - visible) : 0);
        if (!item->IsHighlightedItem()) continue;
        highlightedItem = item;
        scrollToHighlightedItem = true;
    }
    return highlightedItem;
}

void ScoresPage::PlaceBelowRows(const Ref<SceneObject>& lastRow) {
    const float top = contentLength + ScoresController::Instance->spaceBetweenItems;
    lastRow->pose.position = {0, -top, 0};
    contentLength = top + ScoresItem::HeightOf(lastRow);
}

void ScoresPage::BeforeFirstFrame() {
    const auto& background = scrollArea->backgroundItem;
    if (!background) return;
    background->OnDown += {this, [] { IsScrolling = true; }};
    background->OnRelease += {this, [] { IsScrolling = false; }};
}

void ScoresPage::EachFrame() {
    if (std::exchange(scrollToHighlightedItem, false) && highlightedItem) scrollArea->Value(highlightedItem->ScrollPosition());
}
