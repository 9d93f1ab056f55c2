#include "game/social/friends/FriendsScoresPage.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ScrollableArea.h"
#include "game/social/leaderboards/ScoresController.h"
#include "game/social/leaderboards/ScoresMenuBehaviourPlayer.h"

SCENE_CLASS(FriendsScoresPage, ScoresPagePlayers, inviteTemplate)

void FriendsScoresPage::WhenWoken() {
    scoresItemTemplate = ScoresController::Instance->playerItemTemplate;
    scoresMenuBehaviour = ScoresController::Instance->playerMenuBehaviour;
    Init();
}

// The page may be refilled while the player looks at it, so its rows must not overlap in the meantime. The invite row follows once all
// others are there.
void FriendsScoresPage::AddItem(const Json& row) {
    ScoresPagePlayers::AddItem(row);
    if (object.Shown()) ScoresPage::Reposition();
}

Ref<ScoresItem> FriendsScoresPage::Reposition() {
    const auto playersRow = ScoresPage::Reposition();
    if (inviteTemplate) {
        if (!inviteItem) inviteItem = inviteTemplate->Copy(&object);
        PlaceBelowRows(inviteItem);
    }
    const bool isInView = scrollArea->contentContainer == Ref<SceneObject>(&object);  // all leaderboards share the area
    if (isInView) scrollArea->ContentLength(ContentLength());
    return playersRow;
}

void FriendsScoresPage::Clear() {
    ScoresPage::Clear();
    inviteItem = {};  // it was destroyed with the rows
}
