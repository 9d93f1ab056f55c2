#pragma once

#include "game/gui/buttons/ActivatedUpDownButton.h"

class BaseSprite;

// A button that does something in the player's network, and wears that network's logo. While the player has none, a press
// leads to the page for linking one (SocialService sees to it). Only the hangar has that page, so elsewhere the button is off then.
class SocialButton : public ActivatedUpDownButton {
public:
    Ref<BaseSprite> socialNetworkLogo;
    Ref<SceneObject> socialNotLoggedInLogo;  // shown in its place while the player has no network; may be missing

    virtual void ChangeLogo();

    void BeforeFirstFrame() override;
};
