#pragma once

#include "game/gui/buttons/ActivatedUpDownButton.h"

class BaseSprite;

// A button that does something in the player's network, and wears its logo. Without a network it leads to the page for linking
// one, which only the hangar has: elsewhere it is off.
class SocialButton : public ActivatedUpDownButton {
public:
    Ref<BaseSprite> socialNetworkLogo;
    Ref<SceneObject> socialNotLoggedInLogo;  // in its place; may be missing

    virtual void ChangeLogo();

    void BeforeFirstFrame() override;
};

class FriendInviteSocialButton : public SocialButton {};
