#pragma once

#include "engine/objects/Component.h"

class FriendToInviteList;

// The page on which a player invites friends, where his network has no dialog for that: so far only VK on phones. Each friend's row has a
// button that does it.
class FriendInviteListController : public Component {
public:
    static inline Ref<FriendInviteListController> Instance;

    Ref<FriendToInviteList> FriendsToInvite;

    void Fill();
    void OnOkClick();

    void WhenWoken() override { Instance = this; }
};
