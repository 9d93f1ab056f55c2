#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

class SlicedSprite;
class TextMesh;

// The main menu's button for linking a social network. It advertises the reward, so it starts hidden if there is none. Logging in hides it
// and logging out shows it, whatever the reward. All its widgets may be missing.
class SocialLoginButton : public Component {
public:
    Ref<SceneObject> activateGO, loginGO;  // shown with the reward, and without it
    Ref<TextMesh> lActivationRewardMoney;
    Ref<SlicedSprite> moneyIcon;

    void Show() { object.Active(true); }
    void Hide() { object.Active(false); }
    void OpenSettingsSocialTab();

    void BeforeFirstFrame() override;

private:
    void ApplyMode();
};
