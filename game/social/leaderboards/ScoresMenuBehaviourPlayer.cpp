/*
 * Shows the menu of a player's row and carries out its entries, each of which closes the menu
 * again. The entries take no arguments: they act on scoresPlayer, which ShowContextMenu sets.
 */
#include "game/social/leaderboards/ScoresMenuBehaviourPlayer.h"

#include "engine/data/SceneClass.h"
#include "game/social/friends/FriendsManager.h"
#include "game/social/menus/PlayerContextMenu.h"
#include "game/social/players/PlayerInfo.h"

SCENE_CLASS(ScoresMenuBehaviourPlayer, ScoresMenuBehaviour, OnAddToFriends, OnRemoveFromFriends, ShowPlayerInfo)

void ScoresMenuBehaviourPlayer::ShowContextMenu(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout,
                                                const Tanks::Models::Player& player) {
    scoresPlayer = player;
    // Adapts the entries to this player before the menu is shown.
    FriendsManager::SetUpMenu(player, contextMenu.As<PlayerContextMenu>());
    MenuBehaviour::ShowContextMenu(clickedItem, itsLayout);
}

void ScoresMenuBehaviourPlayer::OnAddToFriends() {
    FriendsManager::AddToFriends(scoresPlayer.id);
    contextMenu->HideContextMenu();
}

void ScoresMenuBehaviourPlayer::OnRemoveFromFriends() {
    FriendsManager::RemoveFromFriends(scoresPlayer.id);
    contextMenu->HideContextMenu();
}

void ScoresMenuBehaviourPlayer::ShowPlayerInfo() {
    // Without a PlayerInfo instance nothing opens, but the menu still closes.
    if (PlayerInfo::Instance) PlayerInfo::Instance->Show(scoresPlayer.id, scoresPlayer.nickName);
    contextMenu->HideContextMenu();
}
