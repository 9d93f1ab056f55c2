#pragma once

#include "engine/base/Enum.h"
#include "game/social/menus/ContextMenu.h"

// The menu beside a player. Its row "AddRemoveFriends" does the one or the other.
class PlayerContextMenu : public Tanks::ContextMenu {
public:
    INNER_ENUM(AddToFriendsBtnStates, addToFriends, removeFromFriends)

    void SetAddRemoveFriendsLabel(bool isAlreadyFriends);
    void ToggleAddToFriendsBtnState(AddToFriendsBtnStates state);
};
