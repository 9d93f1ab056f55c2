#include "game/social/friends/InviteItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/social/networks/SocialSettings.h"

SCENE_CLASS(InviteItem, Component, platformLogo, bonusValue, bonusObjects, InviteClicked)

void InviteItem::WhenEnabled() {
    platformLogo->picture = SocialSettings::GetCurPlatformSocialNetworkLogo(SocialNetworkIconType::socialButton);
    bonusValue->text = "+" + std::to_string(GameData::fuelForInvite);
    SocialSettings::OnLastInviteChanged += {this, &InviteItem::ShowBonus};
    ShowBonus();
}

void InviteItem::WhenDisabled() {
    SocialSettings::OnLastInviteChanged -= {this, &InviteItem::ShowBonus};
}

void InviteItem::ShowBonus() {
    MiscTools::SetObjectsActivity(bonusObjects, SocialSettings::IsBonusForInviteAvailable());
}

void InviteItem::InviteClicked() {
    SocialSettings::GetSocialService().InviteFriend();
}
