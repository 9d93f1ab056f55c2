#pragma once

#include "game/gui/buttons/ActivatedUpDownButton.h"

class BaseSprite;

// A button for an action in the player's social network, with that network's logo. If the player has none, SocialService opens the page for
// linking one. Only the hangar has that page, so elsewhere the button is off for such players.
class SocialButton : public ActivatedUpDownButton {
public:
    Ref<BaseSprite> socialNetworkLogo;
    Ref<SceneObject> socialNotLoggedInLogo;  // shown instead while the player has no network; may be missing

    virtual void ChangeLogo();

    void BeforeFirstFrame() override;
};
