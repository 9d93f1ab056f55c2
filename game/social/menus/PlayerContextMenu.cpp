/*
 * Makes one menu row serve for both adding and removing a friend, by changing its label and its
 * click operation together.
 */
#include "game/social/menus/PlayerContextMenu.h"

#include "engine/data/SceneClass.h"
#include "game/social/menus/ContextMenuItem.h"

SCENE_CLASS(PlayerContextMenu, Tanks::ContextMenu)

void PlayerContextMenu::SetAddRemoveFriendsLabel(bool isAlreadyFriends) {
    ToggleAddToFriendsBtnState(isAlreadyFriends ? AddToFriendsBtnStates::removeFromFriends : AddToFriendsBtnStates::addToFriends);
}

void PlayerContextMenu::ToggleAddToFriendsBtnState(AddToFriendsBtnStates state) {
    const auto row = Find("AddRemoveFriends");
    if (!row) return;
    const bool adds = state == AddToFriendsBtnStates::addToFriends;
    row->Label(adds ? "lblAddToFriends" : "lblRemoveFromFriends");
    // The operations are looked up by name in the component that handles the row's clicks, so
    // renaming its methods means changing them here.
    row->ClickMethod(adds ? "OnAddToFriends" : "OnRemoveFromFriends");
}
