#pragma once

#include "engine/base/Enum.h"
#include "game/social/menus/ContextMenu.h"

// The context menu of a player. Its row "AddRemoveFriends" either adds or removes a friend.
class PlayerContextMenu : public Tanks::ContextMenu {
public:
    INNER_ENUM(AddToFriendsBtnStates, addToFriends, removeFromFriends)

    void SetAddRemoveFriendsLabel(bool isAlreadyFriends);
    void ToggleAddToFriendsBtnState(AddToFriendsBtnStates state);
};
