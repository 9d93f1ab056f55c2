#include "game/social/accounts/SocialButton.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/options/GameData.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(SocialButton, ActivatedUpDownButton, socialNetworkLogo, socialNotLoggedInLogo)

void SocialButton::BeforeFirstFrame() {
    ChangeLogo();
    const auto hub = SocialSettings::Instance();
    if (!hub) return;
    hub->LoginSucceed += {this, &SocialButton::ChangeLogo};
    hub->LogoutSucceed += {this, &SocialButton::ChangeLogo};
}

void SocialButton::ChangeLogo() {
    if (!socialNetworkLogo) return DT::LogError("Social sprite not assigned on object {0}", MiscTools::GetFullTransformName(&object));

    const bool isLoggedIn = SocialSettings::IsLoggedIn();
    socialNetworkLogo->picture = SocialSettings::GetCurPlatformSocialNetworkLogo(SocialNetworkIconType::socialButton);
    socialNetworkLogo->object.Active(isLoggedIn || !socialNotLoggedInLogo);
    if (socialNotLoggedInLogo) socialNotLoggedInLogo->Active(!isLoggedIn);
    if (!GameData::IsHangarScene()) Activated(isLoggedIn);
}
