#pragma once

#include "engine/objects/Component.h"

class FriendToInviteList;

// The page on which a player picks the friends to invite, where his network has no dialog for that.
class FriendInviteListController : public Component {
public:
    static inline Ref<FriendInviteListController> Instance;

    Ref<FriendToInviteList> FriendsToInvite;

    void Fill();
    void OnOkClick();

    void WhenWoken() override { Instance = this; }
};
