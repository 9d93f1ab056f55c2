#include "game/social/accounts/SocialLoginButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/pages/RightPanel.h"
#include "game/link/profile/Price.h"
#include "game/social/accounts/LinkAccountPage.h"
#include "game/social/accounts/LinkReward.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(SocialLoginButton, Component, activateGO, loginGO, lActivationRewardMoney, moneyIcon, OpenSettingsSocialTab)

void SocialLoginButton::BeforeFirstFrame() {
    ShowLinkReward(lActivationRewardMoney, moneyIcon);
    ApplyMode();
    Dispatcher::Subscribe(EventId::ProfileInfoLoadedFromServer, this, &SocialLoginButton::ApplyMode);

    if (const auto hub = SocialSettings::Instance()) {
        hub->LoginSucceed += {this, &SocialLoginButton::Hide};
        hub->LogoutSucceed += {this, &SocialLoginButton::Show};
    }
    if (SocialSettings::IsLoggedIn() || !IsAny(GameData::socialActivationReward)) Hide();
}

void SocialLoginButton::ApplyMode() {
    const bool earnsReward = ProfileInfo::IsNeededToShowRewardForLinkSocial();
    if (loginGO) loginGO->Active(!earnsReward);
    if (activateGO) activateGO->Active(earnsReward);
}

void SocialLoginButton::OpenSettingsSocialTab() {
    if (!RightPanel::IsSwiped()) LinkAccountPage::OpenPageStatic();  // a finger that scrolls the panel isn't a tap
}
