#pragma once

#include "engine/objects/Component.h"

class FriendToInviteList;

// The page for inviting friends from a network that has no dialog for it: so far only VK on phones. Each friend's row has an invite button.
class FriendInviteListController : public Component {
public:
    static inline Ref<FriendInviteListController> Instance;

    Ref<FriendToInviteList> FriendsToInvite;

    void Fill();  // called before the page opens
    void OnOkClick();

    void WhenWoken() override { Instance = this; }
};
