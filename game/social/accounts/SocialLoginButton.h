#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class SlicedSprite;
class TextMesh;

// The main menu's way to the page for linking a network. It offers the reward for that, so it is hidden where there is none, and while the
// player is logged in. All its widgets may be missing.
class SocialLoginButton : public Component {
public:
    Ref<SceneObject> activateGO, loginGO;  // its looks before and after his first link
    Ref<TextMesh> lActivationRewardMoney;
    Ref<SlicedSprite> moneyIcon;

    void Show() { object.Active(true); }
    void Hide() { object.Active(false); }
    void OpenSettingsSocialTab();

    void BeforeFirstFrame() override;

private:
    void ApplyMode();
};
