#pragma once

#include "engine/objects/Component.h"

// Stand-in: the page that lists VkMobile::FriendsToInvite() isn't built yet, so there is no instance.
class FriendInviteListController : public Component {
public:
    static inline Ref<FriendInviteListController> Instance;
    void Fill() {}
};
