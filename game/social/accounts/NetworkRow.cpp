#include "game/social/accounts/NetworkRow.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"

SCENE_CLASS(NetworkRow, Component, socialNetworkIcons, iconType)

void NetworkRow::ShowLogo(SocialPlatform platform) const {
    for (const auto& icon : socialNetworkIcons) icon->picture = SocialSettings::GetSocialNetworkLogo(platform, iconType);
}
