#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class SlicedSprite;
class TextMesh;

// The hangar's login button for Facebook. Until the player's first link it advertises the reward.
class FbLoginButton : public Component {
public:
    Ref<SceneObject> activateGO, loginGO;  // shown with the reward, and without it
    // FacebookManager shows the reward in these two.
    Ref<TextMesh> lFbRewardMoney;
    Ref<SlicedSprite> moneyIcon;

    bool isActivateMode() const { return m_isActivate; }
    void isActivateMode(bool on);  // whether it advertises the reward
    void ApplyMode();

    void WhenWoken() override;

private:
    bool m_isActivate = false;
};
