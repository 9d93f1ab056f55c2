#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class SlicedSprite;
class TextMesh;

// The main menu's way to the page for linking a network. It offers the reward for that, so it begins hidden where there is none. A login
// hides it and a logout shows it, whatever the reward. All its widgets may be missing.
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
