#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class SlicedSprite;
class TextMesh;

// The hangar's button for Facebook. Before the first link it advertises the reward.
class FbLoginButton : public Component {
public:
    Ref<SceneObject> activateGO, loginGO;  // its looks: with the reward, and without
    // FacebookManager writes the reward into these two.
    Ref<TextMesh> lFbRewardMoney;
    Ref<SlicedSprite> moneyIcon;

    bool isActivateMode() const { return m_isActivate; }
    void isActivateMode(bool on);  // whether it advertises the reward
    void ApplyMode();

    void WhenWoken() override;

private:
    bool m_isActivate = false;
};
