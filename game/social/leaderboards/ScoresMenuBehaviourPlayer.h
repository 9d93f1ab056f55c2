#pragma once

#include "game/link/networks/Player.h"
#include "game/social/leaderboards/ScoresMenuBehaviour.h"

// The context menu of a player's row on a leaderboard.
class ScoresMenuBehaviourPlayer : public ScoresMenuBehaviour {
public:
    void ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout, const Tanks::Models::Player& player);

    // Called by the menu's rows. PlayerContextMenu chooses between the first two.
    void OnAddToFriends();
    void OnRemoveFromFriends();
    void ShowPlayerInfo();

private:
    Tanks::Models::Player scoresPlayer;  // of the row that was tapped last
};
